// The words behind a program's name: --language de, and others. Mistakes are thrown as Refused, with a
// sentence for who made them.
#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "device/profile.h"

struct Refused : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Arguments {
  public:
    /** `names` are the options that take a value. */
    Arguments(int count, char** words, const std::vector<std::string>& names);

    bool has(const std::string& name) const { return values_.contains(name); }
    std::string value(const std::string& name, const std::string& otherwise = {}) const;
    /** The phone of --profile, speaking --language; with another screen if --size and --bars tell one. */
    device::Profile profile() const;

    std::vector<std::string> rest;

  private:
    /** Two whole numbers. */
    std::pair<int, int> pair(const std::string& name, const std::string& example, int least) const;

    std::map<std::string, std::string> values_;
};

// What an ear would complain about, measured on the sounds that the game ships: tunes that click where they
// go round, effects that come late, drown the music or tire who hears them a thousand times.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>
#include <string>
#include <utility>
#include <vector>

#include "artist/table.h"

using namespace artist;

namespace {

constexpr int rate = 48000;             // at which all are heard here
constexpr double longestEffect = 0.75;  // seconds
constexpr double longestJingle = 1.5;
constexpr double jingleAbove = 3;  // decibels over the music: a new level is rare, and may stand out

/** One side of a sound, as numbers from -1 to 1. */
std::vector<float> hear(const std::string& file) {
    const std::string command = "sox '" + file + "' -t f32 -r " + std::to_string(rate) + " - remix 1";
    std::FILE* pipe = ::popen(command.c_str(), "r");
    std::vector<float> samples(rate);
    size_t size = 0;
    while (const size_t more = std::fread(&samples[size], sizeof(float), samples.size() - size, pipe))
        if ((size += more) == samples.size()) samples.resize(2 * size);
    ::pclose(pipe);
    samples.resize(size);
    return samples;
}

double decibel(double power) {
    return 10 * std::log10(power + 1e-12);
}

/** The mean loudness of each 0.4 seconds: a shorter sound seems softer. Ears are weak below 200 Hz. */
std::vector<double> loudness(const std::vector<float>& samples) {
    constexpr size_t window = rate * 4 / 10;
    constexpr float weight = 0.946F;
    std::vector<double> moments;
    float heard = 0, before = 0;
    double sum = 0;
    for (size_t i = 0; i < samples.size() || i % window != 0; ++i) {
        const float now = i < samples.size() ? samples[i] : 0;
        heard = weight * (heard + now - std::exchange(before, now));
        sum += heard * heard;
        if ((i + 1) % window == 0) moments.push_back(std::exchange(sum, 0) / window);
    }
    return moments;
}

double mean(const std::vector<double>& moments) {
    return decibel(std::accumulate(moments.begin(), moments.end(), 0.0) /
                   static_cast<double>(moments.size()));
}

/** How much sharper a tune bends where it goes round than just before and after. Cut anywhere else it is
    5 to 50 times as sharp. */
float seam(const std::vector<float>& samples) {
    constexpr size_t near = 40;
    std::vector<float> join(samples.end() - near, samples.end());
    join.insert(join.end(), samples.begin(), samples.begin() + near);
    float sharpest = 0, usual = 0;
    for (size_t i = 1; i + 1 < join.size(); ++i) {
        const float bend = std::abs(join[i - 1] - 2 * join[i] + join[i + 1]);
        float& most = i == near - 1 || i == near ? sharpest : usual;
        most = std::max(most, bend);
    }
    return sharpest / usual;
}

TEST(Sounds, PleaseTheEar) {
    const Table table = readTable(ART "/sounds.tsv", "art/sounds.tsv");
    double music = 0;  // how loud the work tune is, the first of them
    for (size_t row = 0; row < table.rows.size(); ++row) {
        const std::string& files = table.at(row, "files");
        const std::string name = files.substr(files.find(' ') + 1);
        SCOPED_TRACE(name);
        const bool played = name.ends_with(".mp3");
        const auto samples = hear(ASSETS "/" + (played ? name.substr(0, name.size() - 4) + ".ogg" : name));
        ASSERT_FALSE(samples.empty());
        const size_t last = samples.size() - 1;

        const auto louder = [](float a, float b) { return std::abs(a) < std::abs(b); };
        const float peak = std::abs(*std::max_element(samples.begin(), samples.end(), louder));
        EXPECT_LT(peak, 0.7) << "room for effects over music";
        EXPECT_LT(std::abs(std::accumulate(samples.begin(), samples.end(), 0.0)) / static_cast<double>(last),
                  0.002);
        const auto first = std::find_if(samples.begin(), samples.end(),
                                        [&](float sample) { return std::abs(sample) > peak / 100; });
        EXPECT_LT(first - samples.begin(), rate / 100) << "heard within 10 ms";

        const auto moments = loudness(samples);
        if (table.at(row, "made by") == "loop") {
            if (music == 0) music = mean(moments);
            EXPECT_NEAR(mean(moments), music, 3);
            EXPECT_LT(seam(samples), 3) << "it clicks where it goes round";
        } else if (table.at(row, "recipe").starts_with("fanfare")) {
            EXPECT_GT(mean(moments), music + 1) << "nothing is greater than a trophy";
        } else if (name.starts_with("sounds")) {
            const bool rare = name.starts_with("sounds-48/level-up");
            EXPECT_LT(decibel(*std::max_element(moments.begin(), moments.end())),
                      music + (rare ? jingleAbove : 0));
            EXPECT_LT(samples.size(), rate * (rare ? longestJingle : longestEffect));
            EXPECT_LT(std::abs(samples[last]), 0.02) << "it ends with a click";
        }
    }
}

}  // namespace

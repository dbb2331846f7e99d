/*
 * Tries Documents and Tenancy on a real folder under the system's temporary one. An error_code
 * counts as false when all went well, so EXPECT_FALSE around a call expects success. text() gives
 * either the content or the error's message, so one comparison covers both.
 */
#include "device/documents.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace device {
namespace {

struct DocumentsTest : testing::Test {
    // The process number keeps test runs that go on at once apart.
    fs::path folder = fs::temp_directory_path() / ("documents-" + std::to_string(getpid())) / "of a phone";
    Documents documents{folder};
    ~DocumentsTest() override { fs::remove_all(folder.parent_path()); }

    std::string text(const std::string& name) const {
        std::string found;
        std::error_code error = documents.read(name, found);
        return error ? error.message() : found;
    }
};

TEST_F(DocumentsTest, replacesAFileWhole) {
    const std::string large(300'000, 'x');
    EXPECT_FALSE(documents.replace("a", large));
    EXPECT_EQ(text("a"), large);
    EXPECT_FALSE(documents.replace("a", ""));
    EXPECT_EQ(text("a"), "");
    EXPECT_FALSE(documents.rename("a", "b"));
    EXPECT_EQ(text("a"), "No such file or directory");
    // Just "b" is left, with no helper file beside it.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1);
}

TEST_F(DocumentsTest, keepsTheOldFileWhenTheNewOneFails) {
    EXPECT_FALSE(documents.replace("a", "old"));
    // Linux refuses every write to /dev/full for lack of space, and replace writes to "a.new"
    // first.
    fs::create_symlink("/dev/full", documents.path("a.new"));
    EXPECT_EQ(documents.replace("a", "new").message(), "No space left on device");
    EXPECT_EQ(text("a"), "old");
}

TEST_F(DocumentsTest, findsAWayRoundWhatIsInItsWay) {
    // A folder with something in it, which a plain remove would refuse.
    fs::create_directories(documents.path("a.new") / "full");
    EXPECT_FALSE(documents.replace("a", "new"));
    EXPECT_EQ(text("a"), "new");
    fs::remove_all(folder.parent_path());
    EXPECT_FALSE(documents.replace("a", "newer"));
    EXPECT_EQ(text("a"), "newer");
}

TEST_F(DocumentsTest, belongToOneGameAtATime) {
    {
        const Tenancy first(folder);
        EXPECT_TRUE(first.granted());
        // Being refused must not end the first one's hold; the parent counts as another folder.
        EXPECT_FALSE(Tenancy(folder).granted());
        EXPECT_TRUE(Tenancy(folder.parent_path()).granted());
    }
    EXPECT_TRUE(Tenancy(folder).granted());
}

}  // namespace
}  // namespace device

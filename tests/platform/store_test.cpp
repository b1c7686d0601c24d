#include "LocalStore.h"
#include "cGameError.h"
#include "cUtils.h"
#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace ui;

namespace {

struct LocalStoreTest : testing::Test {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("store" + std::to_string(getpid())) / "quorvans";
    LocalStoreTest() { std::filesystem::remove_all(folder.parent_path()); }
    ~LocalStoreTest() override { std::filesystem::remove_all(folder.parent_path()); }
    LocalStore Open(std::string_view name, LocalStore::Protection protection = LocalStore::Plain) { return LocalStore(name, protection, folder); }
};

TEST_F(LocalStoreTest, KeepsEachStoreApart) {
    const std::string odd("'); DROP TABLE texts; --\0 ö", 28);
    LocalStore store = Open("quorvans-ccg");
    EXPECT_FALSE(store.Get("email"));
    store.Set("email", "old");
    store.Set("email", odd);
    store.Set(odd, "");
    Open("other").Set("email", "else");
    EXPECT_EQ(Open("quorvans-ccg").Get("email"), odd);
    EXPECT_EQ(store.Get(odd), "");
    store.Clear();
    EXPECT_FALSE(store.Get("email"));
    EXPECT_EQ(Open("other").Get("email"), "else");
}

TEST_F(LocalStoreTest, SealsWhatIsSecret) {
    Open("guest", LocalStore::Sealed).Set("token", "open sesame");
    EXPECT_EQ(readFile(folder / "device.db").find("open sesame"), std::string::npos);
    EXPECT_EQ(Open("guest", LocalStore::Sealed).Get("token"), "open sesame");
    std::filesystem::remove(folder / "device.key");
    EXPECT_FALSE(Open("guest", LocalStore::Sealed).Get("token")) << "as if it had never been there";
}

TEST_F(LocalStoreTest, SurvivesAKill) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    pid_t writer = fork();
    if (!writer) {
        LocalStore store = Open("kill");
        for (int i = 0;; ++i) {
            store.Set("count", std::to_string(i));
            if (write(ends[1], &i, sizeof i) < 0) _exit(1);
        }
    }
    int confirmed = 0;
    while (confirmed < 20) ASSERT_EQ(read(ends[0], &confirmed, sizeof confirmed), ssize_t(sizeof confirmed));
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    close(ends[1]);
    for (int next; read(ends[0], &next, sizeof next) > 0;) confirmed = next;
    close(ends[0]);
    EXPECT_GE(std::stoi(*Open("kill").Get("count")), confirmed);
}

TEST_F(LocalStoreTest, SaysWhenItCannotKeepAnything) {
    std::filesystem::create_directories(folder.parent_path());
    std::ofstream(folder) << "a file where the folder should be";
    EXPECT_THROW(Open("quorvans-ccg"), cGameError);
    std::filesystem::remove(folder);
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "device.db") << std::string(5000, 'x');
    EXPECT_THROW(Open("quorvans-ccg"), cGameError);
}

}

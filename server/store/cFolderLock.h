// One server works in a folder at a time. The lock is its process's own and goes with it, however it ends. The file also says where
// that server is, which is true for as long as somebody holds the lock.
#pragma once
#include <filesystem>

class cFolderLock {
public:
    explicit cFolderLock(const std::filesystem::path& folder);      // makes it; throws when another server is at work there
    cFolderLock(const cFolderLock&) = delete;
    ~cFolderLock();
    void Note(const std::string& address) const;

private:
    int mFile;
};

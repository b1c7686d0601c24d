#include "cFolderLock.h"
#include "cGameError.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

cFolderLock::cFolderLock(const std::filesystem::path& folder) {
    std::error_code failed;                             // opening the file says why
    std::filesystem::create_directories(folder, failed);
    mFile = open((folder / "server.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (mFile < 0) throw cGameError("Nothing can be kept in " + folder.string() + ": " + std::strerror(errno));
    if (flock(mFile, LOCK_EX | LOCK_NB) == 0 && ftruncate(mFile, 0) == 0) return;
    const int reason = errno;
    close(mFile);
    throw cGameError(reason == EWOULDBLOCK ? "The game is running already, with its data in " + folder.string()
                                           : "Nothing can be kept in " + folder.string() + ": " + std::strerror(reason));
}

cFolderLock::~cFolderLock() { close(mFile); }

void cFolderLock::Note(const std::string& address) const {
    if (pwrite(mFile, address.data(), address.size(), 0) != ssize_t(address.size())) throw cGameError("The server cannot say where it is");
}

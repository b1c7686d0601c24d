/*
 * Writes the content to a neighbour of the target, with ".new" appended, flushes it to disk and
 * only then renames it over the target, so a failed write leaves the old file as it was.
 */
#include "secretFile.h"
#include "cGameError.h"
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

void writeSecretFile(const std::filesystem::path& path, const std::string& content) {
    const std::string unfinished = path.string() + ".new";
    const int file = open(unfinished.c_str(), O_CREAT | O_TRUNC | O_WRONLY | O_CLOEXEC, S_IRUSR | S_IWUSR);
    const bool isWritten = file >= 0 && write(file, content.data(), content.size()) == ssize_t(content.size()) && fsync(file) == 0;
    if (file >= 0) close(file);
    if (!isWritten || rename(unfinished.c_str(), path.c_str()) != 0) throw cGameError("The file cannot be written: " + path.string());
}

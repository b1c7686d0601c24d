#include "letters.h"
#include "cGameError.h"
#include "texts.h"
#include <ctime>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {
std::string mailDate() {
    const std::time_t now = std::time(nullptr);
    char text[40];
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S +0000", std::gmtime(&now));
    return text;
}

// Nobody else can read it, not even while it is being written; and it is there as a whole or not at all.
void keepSecret(const std::filesystem::path& file, const std::string& text) {
    const std::string draft = file.string() + ".draft";
    const int handle = open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
    const bool isWritten = handle >= 0 && write(handle, text.data(), text.size()) == ssize_t(text.size()) && fsync(handle) == 0;
    if (handle >= 0) close(handle);
    if (!isWritten || rename(draft.c_str(), file.c_str()) != 0) throw cGameError("The letter " + file.string() + " cannot be written");
}
}

void cLetters::Write(int number, const std::string& to, const std::string& textKey, const std::string& link) const {
    std::error_code failed;
    std::filesystem::create_directories(mFolder, failed);
    std::filesystem::permissions(mFolder, std::filesystem::perms::owner_all, failed);
    char name[24];
    std::snprintf(name, sizeof name, "%06d.eml", number);           // the newest comes last
    keepSecret(mFolder / name, "From: Quorvans <noreply@localhost>\nTo: " + to + "\nSubject: " + L(textKey + "_subject") + "\nDate: " + mailDate() +
                                   "\nMIME-Version: 1.0\nContent-Type: text/plain; charset=utf-8\nContent-Transfer-Encoding: 8bit\n\n" +
                                   replaceFirst(L(textKey + "_text"), "[link]", "\n\n" + link + "\n\n") + "\n");
}

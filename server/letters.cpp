#include "letters.h"
#include "cUtils.h"
#include "secretFile.h"
#include "texts.h"
#include <ctime>

void cLetters::Write(int number, const std::string& to, const std::string& textKey, const std::string& link) const {
    std::error_code failed;
    std::filesystem::create_directories(mFolder, failed);
    std::filesystem::permissions(mFolder, std::filesystem::perms::owner_all, failed);
    char name[24];
    std::snprintf(name, sizeof name, "%06d.eml", number);           // the newest comes last
    const std::string date = formatUtc("%a, %d %b %Y %H:%M:%S +0000", std::time(nullptr));
    writeSecretFile(mFolder / name, "From: Quorvans <noreply@localhost>\nTo: " + to + "\nSubject: " + L(textKey + "_subject") + "\nDate: " + date +
                                        "\nMIME-Version: 1.0\nContent-Type: text/plain; charset=utf-8\nContent-Transfer-Encoding: 8bit\n\n" +
                                        replaceFirst(L(textKey + "_text"), "[link]", "\n\n" + link + "\n\n") + "\n");
}

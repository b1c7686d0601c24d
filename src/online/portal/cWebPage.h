// The web page that the game stands in. The program itself has none, only the address that it was started with.
#pragma once
#include "json.h"
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class cWebPage {
public:
    virtual ~cWebPage() = default;
    virtual cJson Call(const std::string& function, const cJson& arguments) = 0;
    std::map<std::string, std::function<void(const cJson& arguments)>> Callbacks;           // that the page may call
    std::map<std::string, std::function<cJson(const cJson& arguments)>> Questions;          // and those that answer it
    std::string ObjectId;                               // by which it finds the game

    static inline std::unique_ptr<cWebPage> Page;       // none: nobody is called, and nobody calls
    static inline std::string Address;                  // may carry a token from a letter, or what the page knows of the player
    static inline std::string ServerPathAddress;        // of the site whose pages sell things
    static inline std::string SwfUrl;                   // where the page has the game's own pictures
    // What follows the "?": names and values, as they stand there. Of two with one name the last counts.
    static std::map<std::string, std::string, std::less<>> Parameters();
    // Requests of friends through which the player has come. They travel in the address of a page within that address.
    static std::vector<std::vector<std::string>> AppRequests();
};

// The game as it runs in its window, but unseen: somebody taps and types, and looks at what it shows.
#pragma once
#include "App.h"
#include "cSettings.h"
#include "quorvans_air.h"
#include <functional>
#include <string>

class cPlayedGame {
public:
    explicit cPlayedGame(const std::string& server);    // "http://127.0.0.1:PORT"; starts at once
    bool Until(const std::function<bool()>& isSo);      // turns until then; false when it takes too long
    void Pass(double seconds);                          // of the game's time

    ui::Node* Find(const std::string& name) const;      // the topmost one that can be seen, or null
    void Tap(ui::Point at);
    void Tap(const std::string& name);                  // once it is there
    void TapText(const std::string& text);              // once it can be read
    void Type(const std::string& field, const std::string& text);
    void Register(const std::string& email, const std::string& password);       // from the login screen
    bool FollowArrow();                                 // taps what it points at; false when there is none
    void SkipFirstLesson();                             // as if he had done it: he stands in the main menu
    void LogIn(const std::string& email, const std::string& password);
    static std::string Scene();                         // the class of what is shown, or ""
    std::string Popup() const;                          // all its texts, in one line
    bool IsShowing(const std::string& text) const;      // anywhere
    int EmptyPictures() const;                          // that have not been loaded

    ui::App App;
    quorvans_air Game;
};

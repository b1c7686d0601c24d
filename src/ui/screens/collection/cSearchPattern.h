#pragma once
#include <memory>
#include <string>

// What a player looks for, as a regular expression. It is his own, so it may be wrong or would take for ever: then nothing
// is found.
class cSearchPattern {
public:
    explicit cSearchPattern(const std::string& text);
    bool IsIn(const std::string& text) const;
private:
    std::shared_ptr<void> mCode;                        // null: no valid expression
};

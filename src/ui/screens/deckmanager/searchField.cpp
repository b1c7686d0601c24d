#include "searchField.h"
#include <charconv>

ui::Ref<cKivoTextInput> addSearchField(cQuorvansKivoFactory& factory, ui::Point at, std::optional<std::string> restrict,
                                       std::function<void(const std::string&)> changedCB) {
    constexpr int LONGEST = 32;
    const auto frame = factory.CreateImage(at.x, at.y, "search_frame");
    auto field = ui::New<cKivoTextInput>("Komika", Scale(24), cQuorvansUiConstants::COLOR_BLACK, cKivoTextInputOptions{
        .defaultText = L("deck_manager_search_box"), .maxChars = LONGEST, .onChange = std::move(changedCB), .restrict = std::move(restrict),
        .width = Scale(136)});
    frame->AddChildComponent(field)->SetAlignmentProperties({.hAlign = eKivoHAlign::LEFT, .left = Scale(10), .vAlign = eKivoVAlign::CENTER});
    return field;
}

int numberAtStart(std::string_view text) {
    text = trimmed(text);
    int number = -1;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return text.empty() || text[0] == '-' ? -1 : number;
}

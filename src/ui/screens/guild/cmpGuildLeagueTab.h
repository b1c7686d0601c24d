#pragma once
#include "guildColumns.h"

// The four leagues side by side: what a battle won in a war is worth in each, and where the guild stands.
class cmpGuildLeagueTab : public cKivoContainer {
public:
    cmpGuildLeagueTab();
    std::string_view ClassName() const override { return "cmpGuildLeagueTab"; }

private:
    void CreatePage(int rank);
    void CreateColumn(int tier);
    void CreateTopGuilds(double left);
    void Write(ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, bool wraps = false);
    cQuorvansKivoFactory mUiFactory;
};

#pragma once
#include "engine/ui/text/Font.h"

// Sets a default font for tests without the game's package. It uses the same font files as the game, which are
// installed on the system.
inline engine::Font& UseTestFont() {
    const std::string folder = "/usr/share/fonts/truetype/";
    auto& font = engine::Asset::Make<engine::Font>("test_font");
    font.AddFace({folder + "quicksand/Quicksand-Bold.ttf", 0.026f});
    font.AddFace({folder + "comfortaa/Comfortaa-Bold.ttf"});
    for (const char* script : {"Arabic", "Hebrew", "Devanagari", "Thai"})
        font.AddFace({folder + "noto/NotoSans" + script + "-Bold.ttf"});
    font.AddFace({.file = folder + "motoya-l-maruberi/MTLmr3m.ttf", .languages = {"Japanese"}});
    font.AddFace({folder + "wqy/wqy-microhei.ttc"});
    engine::Font::SetDefault(font);
    return font;
}

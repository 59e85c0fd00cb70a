#pragma once
#include "engine/base/Callback.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/ui/Align.h"

// The immediate-mode GUI of developer screens, above all canvases. Lengths are its own units, from the top left of the
// screen. Controls answer whether the player has used them in this pass. They take no touches from the game.
namespace engine::Gui {

// `draw` is called once in every drawn frame, after the late steps, while the component is active. All below but the
// scale may be used only inside such a call.
void Add(Component& owner, Callback<void()> draw);

float Scale(); // screen pixels to a unit
void SetScale(float scale);
Vector2 ScreenSize();

struct Style {
    float fontSize = 14;
    bool wrap = false;
    Colour colour = Colours::white;
    Align align = Align::Left;
    Vector2 size; // 0 along an axis on which it follows its content

    DESCRIBE(Style, void, fontSize, wrap, colour, align, size)
};
inline const Style labelStyle, buttonStyle{.align = Align::Centre};

// Knows <b> and <color=...>.
void Label(std::string_view text, const Style& style = labelStyle);
bool Button(std::string_view text, const Style& style = buttonStyle, Ref<Sprite> icon = {});
bool Toggle(bool& on, std::string_view text, const Style& style = labelStyle);
bool ToggleButton(bool& on, std::string_view text, const Style& style = buttonStyle, Ref<Sprite> icon = {});
bool Slider(float& value, float min, float max, float width = 160);
bool Pages(int& page, std::span<const std::string> names, const Style& style = buttonStyle);
void Tooltip(std::string_view text); // of the control before it, while that is touched
void Space(float length);
void FlexibleSpace(); // in a row: an equal share of what the rest leaves

// Each of these holds for what is drawn while it lives.
struct Scope {
    Scope() = default;
    Scope(const Scope&) = delete;
};

// Dragged by its title bar, which writes the new place into `rect`.
struct Panel : Scope {
    Panel(const std::string& title, Rect& rect);
    ~Panel();
};

struct SideBySide : Scope {
    SideBySide();
    ~SideBySide();
};

// One below the other; with a width, at least that wide, and labels wrap there.
struct Block : Scope {
    explicit Block(float width = 0);
    ~Block();
};

// A size of 0 takes the room that is left; a negative one leaves that much of it.
struct Scrolled : Scope {
    Scrolled(const std::string& name, Vector2& position, Vector2 size = {});
    ~Scrolled();
};

// They multiply the colours of texts and icons, and of what lies behind them.
struct Tinted : Scope {
    explicit Tinted(Colour content, Colour background = Colours::white);
    ~Tinted();
};

}

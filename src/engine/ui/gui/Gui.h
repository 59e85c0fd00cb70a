#pragma once
#include "engine/base/Callback.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/ui/gui/GuiSkin.h"

// The immediate-mode GUI of developer screens, above all canvases. Lengths are its own units, from the top left of the
// screen. Controls answer whether the player has used them in this pass. A touch that begins on a panel
// presses nothing on the canvases beneath, but stays in the raw list.
namespace engine::Gui {

// `draw` is called once in every frame, after the late steps, while the component is active.
void Add(Component& owner, Callback<void()> draw);
void Remove(Component& owner);

// Screen pixels to a unit. Unless one is set, a screen has about 480 x 800 units. A new one counts from the next pass.
float Scale();
void SetScale(std::optional<float> scale);
Vector2 ScreenSize();
Rect SafeArea();

bool Covers(Vector2 screenPoint); // a panel of the last pass does
// For touch scripts: where on the screen a control could be touched in the last pass, by its text or how that begins.
std::optional<Vector2> FindTouchPoint(std::string_view text);

// Every `draw` begins with the built-in skin, which none also stands for, and with white tints.
GuiSkin& Skin();
void SetSkin(Ref<GuiSkin> skin);
// They multiply the colours of everything, of texts and icons, and of what lies behind them.
struct Tints {
    Colour all = Colours::white, content = Colours::white, background = Colours::white;

    bool operator==(const Tints&) const = default;
};
Tints& Tint();

// All below may be used only inside a `draw`.
inline constexpr float controlHeight = 32, spacing = 6;

float Room();           // from here to the right edge
float Share(int parts); // the width of one of so many equal controls that fill the room

void Label(std::string_view text, const Style& style = Skin().label, Ref<Sprite> icon = {});
// A label on a ground of its own, as wide as the room.
void Box(std::string_view text, const Style& style = Skin().box, Ref<Sprite> icon = {});
bool Button(std::string_view text, const Style& style = Skin().button, Ref<Sprite> icon = {});
bool Toggle(bool& on, std::string_view text, const Style& style = Skin().label, Ref<Sprite> icon = {});
bool ToggleButton(bool& on, std::string_view text, const Style& style = Skin().button, Ref<Sprite> icon = {});
bool Slider(float& value, float min, float max, float width = 160);
bool Pages(int& page, std::span<const std::string> names, const Style& style = Skin().button);
// Shows the chosen option, and all of them in a list when it is tapped.
bool Combo(int& index, std::span<const std::string> options, float width);
void Tooltip(std::string_view text); // of the control before it, while that is touched
void Rule();
void Space(float length);
void FlexibleSpace(); // in a row or a block: an equal share of what the rest leaves

// Each of these holds for what is drawn while it lives.
struct Scope {
    Scope() = default;
    Scope(const Scope&) = delete;
};

// Panels are told apart by their names. One that appears lies above the others.
struct Panel : Scope {
    // Dragged by its title bar, which writes the new place into `rect`.
    Panel(const std::string& name, std::string_view title, Rect& rect);
    Panel(const std::string& title, Rect& rect) : Panel(title, title, rect) {}
    ~Panel();
};

// A panel that has no title bar and stays in its place. With a height of 0 it is as high as its content.
struct Sheet : Scope {
    Sheet(const std::string& name, const Rect& rect);
    ~Sheet();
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

// A block on a ground of its own, as wide as the room.
struct Card : Scope {
    explicit Card(Colour ground = Palette::raised);
    ~Card();
};

// Moved by a finger, its bar or the mouse's wheel. A size of 0 takes the room that is left; a negative one leaves that
// much of it. The caller may scroll by writing the position.
inline constexpr float end = 1e7f; // a position beyond all content
struct Scrolled : Scope {
    Scrolled(const std::string& name, Vector2& position, Vector2 size = {});
    ~Scrolled();
};

// Controls are pale, and take no touches.
struct Unusable : Scope {
    explicit Unusable(bool condition = true);
    ~Unusable();
};

}

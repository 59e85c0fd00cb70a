#pragma once
#include "engine/base/Callback.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/ui/gui/GuiSkin.h"

// The immediate-mode GUI of developer screens, drawn above all canvases. Positions are screen pixels divided by
// Scale(), from the top left. Controls return true in the frame in which the player uses them.
// A touch that begins on a panel doesn't reach the canvases below, but game code still finds it in Input::Touches().
namespace engine::Gui {

// Calls `draw` in every frame, after all OnLateUpdate(), while the component is active. Controls can be drawn only in
// `draw`.
void Add(Component& owner, Callback<void()> draw);
void Remove(Component& owner);

// Returns the number of screen pixels in a unit. Without SetScale(), the screen has about 480 x 800 units.
float Scale();
// Without a value, restores the default scale.
void SetScale(std::optional<float> scale);
Vector2 ScreenSize();
Rect SafeArea();

bool Covers(Vector2 screenPoint); // true if a panel was at this point in the last frame
// Returns the screen point at which a touch script can tap a control. `text` is the control's text or its beginning.
std::optional<Vector2> FindTouchPoint(std::string_view text);

// Returns the default styles of the controls. SetSkin() can replace them.
GuiSkin& Skin();
// Sets the skin of all controls that the calling component draws afterwards in this frame. Null stands for the built-in
// skin.
void SetSkin(Ref<GuiSkin> skin);
// Colours that tint the controls: one for everything, one only for texts and icons, one only for backgrounds. White
// changes nothing.
struct Tints {
    Colour all = Colours::white, content = Colours::white, background = Colours::white;

    bool operator==(const Tints&) const = default;
};
// The caller can change the tints, for all controls that the calling component draws afterwards in this frame.
Tints& Tint();

inline constexpr float controlHeight = 32, spacing = 6;

// Returns the width that is left for the next control.
float Room();
float Share(int parts); // width of each control if a row holds `parts` of them

void Label(std::string_view text, const Style& style = Skin().label, Ref<Sprite> icon = {});
// Draws a label on a coloured background, which fills the remaining width.
void Box(std::string_view text, const Style& style = Skin().box, Ref<Sprite> icon = {});
bool Button(std::string_view text, const Style& style = Skin().button, Ref<Sprite> icon = {});
bool Toggle(bool& on, std::string_view text, const Style& style = Skin().label, Ref<Sprite> icon = {});
bool ToggleButton(bool& on, std::string_view text, const Style& style = Skin().button, Ref<Sprite> icon = {});
bool Slider(float& value, float min, float max, float width = 160);
bool Pages(int& page, std::span<const std::string> names, const Style& style = Skin().button);
// Shows the chosen option, and a list of all options when it is tapped.
bool Combo(int& index, std::span<const std::string> options, float width);
void Tooltip(std::string_view text); // shown while the previous control is touched
void Rule();
void Space(float length);
void FlexibleSpace(); // fills the free space in a row or block; several of them share it equally

// Base of Panel, Unusable and similar classes. An object of such a class affects all controls that are drawn while the
// object exists.
struct Scope {
    Scope() = default;
    Scope(const Scope&) = delete;
};

// A window with a title bar, identified by its name. A new panel appears above the others.
struct Panel : Scope {
    // The player can drag the panel by its title bar, which changes `rect`.
    Panel(const std::string& name, std::string_view title, Rect& rect);
    Panel(const std::string& title, Rect& rect) : Panel(title, title, rect) {}
    ~Panel();
};

// A panel that has no title bar and can't be moved. With a height of 0 it is as high as its content.
struct Sheet : Scope {
    Sheet(const std::string& name, const Rect& rect);
    ~Sheet();
};

struct SideBySide : Scope {
    SideBySide();
    ~SideBySide();
};

// Places controls below each other. A block with a width is at least that wide, and its labels wrap at that width.
struct Block : Scope {
    explicit Block(float width = 0);
    ~Block();
};

// Places controls below each other on a coloured background, which fills the remaining width.
struct Card : Scope {
    explicit Card(Colour ground = Palette::raised);
    ~Card();
};

inline constexpr float end = 1e7f; // as the `position` of a Scrolled area, this scrolls to the end
// An area that scrolls by finger, scroll bar or mouse wheel. The caller can scroll it by changing `position`.
// A size of 0 takes all the space that is left. A negative size leaves that much of the space free.
struct Scrolled : Scope {
    Scrolled(const std::string& name, Vector2& position, Vector2 size = {});
    ~Scrolled();
};

// While an object of this class exists, all new controls are drawn pale and ignore touches.
struct Unusable : Scope {
    explicit Unusable(bool condition = true);
    ~Unusable();
};

}

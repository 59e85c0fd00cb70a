/*
 * Builds the engine's GUI controls on top of ImGui. Controls flow through a stack of groups in
 * GuiPass: panels, rows, blocks and scrolled areas push a group when constructed and pop it when
 * destroyed, so these objects must be nested like scopes. NextItem() counts the items of the top
 * group, which gives a control its ID and puts the items of a row on one line. A button measures
 * its text, adds its touch area through Touchable() and then draws into the resulting rectangle.
 * Sizes known only after the content, such as a card's height, are kept for the next frame.
 */
#include "engine/ui/gui/Gui.h"
#include "engine/base/Shared.h"
#include "engine/device/Screen.h"
#include "engine/ui/gui/GuiPass.h"
#include "engine/ui/gui/GuiSurface.h"
#include "engine/ui/gui/GuiText.h"
#include <imgui_internal.h>

namespace engine::Gui {
namespace {

using Group = GuiPass::Group;

constexpr float rounding = 7, cardPadding = 8, titleHeight = 20, dragThreshold = 8, panelAlpha = 0.88f;
constexpr Vector2 buttonPadding(10, 6), switchSize(40, 22);

GuiPass& Pass() { return Shared<GuiPass>(); }

Group& Present() {
    if (Pass().groups.empty()) throw std::logic_error("a control of the GUI needs a panel around it");
    return Pass().groups.back();
}

// Adds an item to the present group and returns its index. ImGui identifies a control by this index, so several
// controls may have the same text.
int NextItem() {
    Group& group = Present();
    // ImGui starts a new line after each item; SameLine() takes that back. The first item must
    // stay where the row begins.
    if (group.isRow && group.items > 0) ImGui::SameLine();
    return group.items++;
}

struct Item {
    Item() { ImGui::PushID(NextItem()); }
    ~Item() { ImGui::PopID(); }
};

void BeginGroup(bool isRow, float width) {
    // NextItem() must come first, while the parent is still the present group, so the group counts
    // as one item there.
    ImGui::PushID(NextItem());
    ImGui::BeginGroup();
    Pass().groups.push_back({.isRow = isRow, .width = width, .left = ImGui::GetCursorScreenPos().x});
}

void EndGroup() {
    Pass().groups.pop_back();
    ImGui::EndGroup();
    ImGui::PopID();
}

// Returns the width from the next control's position to the right edge of the innermost group with a fixed width. If
// there is no such group, returns the width up to the panel's right edge.
float RoomFromCursor() {
    // Rows have a width of 0 and are skipped. With a left edge of 100, a width of 300 and the
    // cursor at 150, the room is 250.
    for (const Group& group : Pass().groups | std::views::reverse)
        if (group.width > 0) return group.left + group.width - ImGui::GetCursorScreenPos().x;
    return ImGui::GetContentRegionAvail().x;
}

// Returns the length of each FlexibleSpace() in the present group. The value is from the last frame, because the free
// space is known only at the end of a group.
float& FlexibleShare() { return *ImGui::GetStateStorage()->GetFloatRef(ImGui::GetID("flexible")); }

void ShareOut(float left) {
    // `left` is what remains with the present share and is negative if the content is too long. A
    // share of 20 with 30 left and two spaces becomes 35.
    if (const int spaces = Present().flexibleSpaces) FlexibleShare() = std::max(FlexibleShare() + left / spaces, 0.0f);
}

Rect ItemRect() { return Rect::FromMinMax(FromIm(ImGui::GetItemRectMin()), FromIm(ImGui::GetItemRectMax())); }

void Fill(const Rect& rect, Colour colour, float radius = rounding) {
    ImGui::GetWindowDrawList()->AddRectFilled(
        ToIm(rect.Min()), ToIm(rect.Max()), ImGui::GetColorU32(ToIm(colour * Tint().all * Tint().background)), radius);
}

Colour LitWhileHeld(Colour colour) { return ImGui::IsItemActive() ? Lerp(colour, Colours::white, 0.22f) : colour; }

// Adds the touch area of a control. Returns true when a tap on it has ended.
bool Touchable(Vector2 size, std::string_view text) {
    // ImGui doesn't accept a size of 0.
    const bool tapped = ImGui::InvisibleButton("control", ToIm(glm::max(size, 1.0f)));
    const ImGuiWindow& window = *ImGui::GetCurrentWindow();
    const Vector2 middle = ItemRect().Centre();
    // FindTouchPoint() must find only controls that can be tapped, so leave out those that are
    // scrolled away, hidden or disabled.
    if (window.ClipRect.Contains(ToIm(middle)) && !window.Hidden &&
        !(GImGui->CurrentItemFlags & ImGuiItemFlags_Disabled))
        Pass().controls.push_back({GuiText::Plain(text), middle, window.RootWindow->ID});
    return tapped;
}

bool DrawButton(std::string_view text, const Style& style, Ref<Sprite> icon, Colour ground) {
    const GuiText content(text, style, icon, buttonPadding, RoomFromCursor());
    Vector2 size = content.Box();
    // Without a height in the style, a button is at least as high as other controls.
    if (style.size.y <= 0) size.y = std::max(size.y, controlHeight);
    const bool tapped = Touchable(size, text);
    if (!ImGui::IsItemVisible()) return tapped;
    Fill(ItemRect(), LitWhileHeld(ground));
    content.Draw(ItemRect());
    return tapped;
}

// Scrolls the current window when a finger is dragged across it. The finger then no longer presses a control.
void ScrollWithFinger() {
    const ImGuiWindow& window = *ImGui::GetCurrentWindow();
    const ImGuiIO& io = ImGui::GetIO();
    // The drag belongs to the window in which the finger went down, even after it leaves that
    // window.
    if (io.MouseClicked[0] && GImGui->HoveredWindow == &window && window.InnerRect.Contains(io.MousePos))
        Pass().grabbedWindow = window.ID;
    if (!io.MouseDown[0]) Pass().grabbedWindow = 0;
    if (Pass().grabbedWindow != window.ID || !ImGui::IsMouseDragging(0, dragThreshold)) return;
    // Takes the press from the control under the finger, so lifting the finger isn't a tap.
    ImGui::ClearActiveID();
    ImGui::SetScrollX(window.Scroll.x - io.MouseDelta.x);
    // The content follows the finger: moving 5 up gives a delta of -5 and scrolls 5 further down.
    ImGui::SetScrollY(window.Scroll.y - io.MouseDelta.y);
}

bool ChooseFromList(int& index, std::span<const std::string> options, const Rect& box) {
    constexpr float mostRows = 8.5f;
    ImGui::SetNextWindowSizeConstraints({box.width, 0}, {box.width, mostRows * controlHeight});
    // Three options need room for four rows. If that is missing, the list opens above the box,
    // where the pivot of 1 makes the position its bottom edge.
    const bool fitsBelow = box.YMax() + std::min(mostRows, options.size() + 1.0f) * controlHeight < ScreenSize().y;
    ImGui::SetNextWindowPos({box.x, fitsBelow ? box.YMax() + 2 : box.y - 2}, ImGuiCond_Always,
                            {0, fitsBelow ? 0.f : 1.f});
    if (!ImGui::BeginPopup("options", ImGuiWindowFlags_NoMove)) return false;
    ScrollWithFinger();
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, {0, 0});
    const Style style = Skin().label.WithWidth(ImGui::GetContentRegionAvail().x);
    const int before = index;
    for (int i = 0; i < std::ssize(options); ++i) {
        ImGui::PushID(i);
        if (DrawButton(options[i], style, {}, i == before ? Palette::accent : Colours::clear)) {
            index = i;
            ImGui::CloseCurrentPopup();
        }
        if (i == before && ImGui::IsWindowAppearing()) ImGui::SetScrollHereY();
        ImGui::PopID();
    }
    ImGui::PopStyleVar();
    ImGui::EndPopup();
    return index != before;
}

void EndPanel() {
    Pass().groups.pop_back();
    ImGui::End();
}

}

void Add(Component& owner, Callback<void()> draw) { GuiSurface::Get().Add(owner, draw); }

void Remove(Component& owner) { GuiSurface::Get().Remove(owner); }

float Scale() { return Pass().Scale(); }

void SetScale(std::optional<float> scale) { Pass().wantedScale = scale; }

Vector2 ScreenSize() { return Screen::Size() / Scale(); }

Rect SafeArea() {
    const Rect safe = Screen::SafeArea();
    // The screen's y axis points up, the GUI's down. With a height of 2000, a safe area from 60 to
    // 1900 and a scale of 2, the result goes from 50 to 970.
    return Rect::FromMinMax(Vector2(safe.x, Screen::Height() - safe.YMax()) / Scale(),
                            Vector2(safe.XMax(), Screen::Height() - safe.y) / Scale());
}

bool Covers(Vector2 screenPoint) {
    // Asking must not create the pass; without one, nothing is covered.
    const GuiPass* pass = SharedIfMade<GuiPass>();
    return pass && pass->PanelAt(Vector2(screenPoint.x, Screen::Height() - screenPoint.y) / Scale());
}

std::optional<Vector2> FindTouchPoint(std::string_view text) {
    // An exact match anywhere wins over a text that only starts alike. Controls covered by another
    // panel are passed over.
    for (const bool whole : {true, false})
        for (const GuiPass::Control& control : Pass().controls)
            if ((whole ? control.text == text : control.text.starts_with(text)) &&
                Pass().PanelAt(control.middle) == control.panel)
                return Vector2(control.middle.x, ScreenSize().y - control.middle.y) * Scale();
    return {};
}

GuiSkin& Skin() {
    GuiPass& pass = Pass();
    if (!pass.builtInSkin) pass.builtInSkin = Asset::Make<GuiSkin>("Built-in skin");
    return pass.skin ? *pass.skin : *pass.builtInSkin;
}

void SetSkin(Ref<GuiSkin> skin) { Pass().skin = skin; }

Tints& Tint() { return Pass().tints; }

float Room() {
    const Group& group = Present();
    // Measure from where the next item will stand, not from the line below the row.
    if (group.isRow && group.items > 0) ImGui::SameLine();
    return RoomFromCursor();
}

// Rounded down so that the parts fit: three parts of 310 with gaps of 10 are 96 each.
float Share(int parts) { return std::floor((Room() - spacing * (parts - 1)) / parts); }

void Label(std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Item item;
    // In a row, centre the text on the height of a button: a line that is 12 lower gets 6 above
    // and below.
    const float level = Present().isRow ? std::max(controlHeight - GuiText::LineHeight(style), 0.0f) / 2 : 0;
    const GuiText content(text, style, icon, {0, level}, RoomFromCursor());
    ImGui::Dummy(ToIm(content.Box()));
    if (ImGui::IsItemVisible()) content.Draw(ItemRect());
}

void Box(std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Card card(style.background.value_or(Palette::raised));
    Label(text, style, icon);
}

bool Button(std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Item item;
    return DrawButton(text, style, icon, style.background.value_or(Palette::control));
}

bool Toggle(bool& on, std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Item item;
    const float switchRoom = switchSize.x + spacing;
    const Style beside = style.WithWidth(style.size.x - switchRoom);
    const GuiText content(text, beside, icon, {}, RoomFromCursor() - switchRoom);
    const bool tapped = Touchable({content.Box().x + switchRoom, std::max(content.Box().y, controlHeight)}, text);
    on ^= tapped;

    const Rect rect = ItemRect();
    content.Draw({rect.x, rect.y, rect.width - switchRoom, rect.height});
    const Rect track{rect.XMax() - switchSize.x, rect.Centre().y - switchSize.y / 2, switchSize.x, switchSize.y};
    const float knob = switchSize.y - 6;
    Fill(track, LitWhileHeld(on ? Palette::on : Palette::control), switchSize.y);
    Fill({on ? track.XMax() - 3 - knob : track.x + 3, track.y + 3, knob, knob}, on ? Palette::text : Palette::faint,
         knob);
    return tapped;
}

bool ToggleButton(bool& on, std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Item item;
    const bool tapped = DrawButton(text, style, icon, on ? Palette::accent : Palette::raised);
    on ^= tapped;
    return tapped;
}

bool Slider(float& value, float min, float max, float width) {
    const Item item;
    const auto orElse = [](float given, float usual) { return given > 0 ? given : usual; };
    const Vector2 given = Skin().horizontalSliderThumb.size, thumb(orElse(given.x, 22), orElse(given.y, 22));
    Touchable({width, orElse(Skin().horizontalSlider.size.y, controlHeight)}, {});
    const Rect rect = ItemRect();
    // The thumb's middle travels the width less one thumb: with a width of 222 and a thumb of 22,
    // a finger at 111 is (111 - 11) / 200, or halfway. At least 1 avoids a division by 0.
    const float way = std::max(rect.width - thumb.x, 1.0f), before = value;
    if (ImGui::IsItemActive() && ImGui::IsMousePosValid()) {
        value = Lerp(min, max, (ImGui::GetMousePos().x - rect.x - thumb.x / 2) / way);
        // Otherwise ScrollWithFinger() would scroll the window during the same drag.
        Pass().grabbedWindow = 0;
    }
    // An empty range puts the thumb at the left end.
    const float along = max > min ? way * Clamp01((value - min) / (max - min)) : 0, middle = rect.Centre().y;
    Fill({rect.x, middle - 3, rect.width, 6}, Palette::control);
    Fill({rect.x, middle - 3, along + thumb.x / 2, 6}, Palette::on);
    Fill({rect.x + along, middle - thumb.y / 2, thumb.x, thumb.y}, Palette::text, thumb.y);
    return value != before;
}

bool Pages(int& page, std::span<const std::string> names, const Style& style) {
    const SideBySide row;
    const int before = page;
    // `on` is a copy, so a tap on the open page leaves it open and counts as no change.
    for (int i = 0; i < int(names.size()); ++i)
        if (bool on = i == before; ToggleButton(on, names[i], style)) page = i;
    return page != before;
}

bool Combo(int& index, std::span<const std::string> options, float width) {
    const Item item;
    const std::string_view chosen = index >= 0 && index < std::ssize(options) ? options[index] : std::string_view();
    if (Touchable({width, controlHeight}, chosen) && !options.empty()) ImGui::OpenPopup("options");
    const Rect rect = ItemRect();
    const float textWidth = rect.width - buttonPadding.x * 2;
    Fill(rect, LitWhileHeld(Palette::ground));
    GuiText(chosen, Skin().label, {}, buttonPadding, textWidth).Draw({rect.x, rect.y, textWidth, rect.height});
    const Vector2 tip(rect.XMax() - 15, rect.Centre().y + 4);
    ImGui::GetWindowDrawList()->AddTriangleFilled(ToIm(tip), ToIm(tip + Vector2(-6, -7)), ToIm(tip + Vector2(6, -7)),
                                                  ImGui::GetColorU32(ToIm(Palette::faint)));
    // OpenPopup() and BeginPopup() must run under the same ID, so both happen while `item` exists.
    return ChooseFromList(index, options, rect);
}

void Tooltip(std::string_view text) {
    if (!ImGui::IsItemHovered()) return;
    ImGui::BeginTooltip();
    const Style style{.fontSize = 13, .wrap = true};
    const GuiText content(text, style, {}, {}, ScreenSize().x / 2);
    ImGui::Dummy(ToIm(content.Box()));
    content.Draw(ItemRect());
    ImGui::EndTooltip();
}

void Rule() {
    NextItem();
    ImGui::Dummy({RoomFromCursor(), 2});
    Fill(ItemRect(), Palette::control, 0);
}

void Space(float length) {
    NextItem();
    ImGui::Dummy(Present().isRow ? ImVec2(length, 0) : ImVec2(0, length));
}

void FlexibleSpace() {
    // The count tells ShareOut() at the group's end how to divide the free space.
    ++Present().flexibleSpaces;
    Space(FlexibleShare());
}

Panel::Panel(const std::string& name, std::string_view title, Rect& rect) {
    // ImGui makes the ID only from the part after ###, and nothing stands before it. The title is
    // drawn below with GuiText instead.
    const std::string id = "###" + name;
    const ImGuiWindow* known = ImGui::FindWindowByName(id.c_str());
    // While the player drags the panel, ImGui moves it. At all other times, put the panel at `rect`.
    if (!known || GImGui->MovingWindow != known) ImGui::SetNextWindowPos(ToIm(rect.Min()));
    ImGui::SetNextWindowSize(ToIm(rect.Size()));
    ImGui::SetNextWindowBgAlpha(panelAlpha);
    // ImGui's title bar is as high as the font size plus twice this padding, which makes
    // titleHeight.
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {0, (titleHeight - ImGui::GetFontSize()) / 2});
    ImGui::Begin(id.c_str(), nullptr, ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse);
    ImGui::PopStyleVar();
    // Tell the caller where the player has dragged the panel.
    rect.x = ImGui::GetWindowPos().x;
    rect.y = ImGui::GetWindowPos().y;
    Pass().groups.emplace_back();

    const Style style{.fontSize = 12};
    // Not cut by the window's own clip area, which leaves out the title bar.
    ImGui::PushClipRect(ToIm(rect.Min()), ToIm(rect.Max()), false);
    GuiText(title, style, {}, {cardPadding, 0}, rect.width).Draw({rect.x, rect.y, rect.width, titleHeight});
    ImGui::PopClipRect();
}

Panel::~Panel() { EndPanel(); }

Sheet::Sheet(const std::string& name, const Rect& rect) {
    ImGui::SetNextWindowPos(ToIm(rect.Min()));
    ImGui::SetNextWindowSize(ToIm(rect.Size()));
    ImGui::Begin(("###" + name).c_str(), nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoScrollWithMouse);
    Pass().groups.emplace_back();
}

Sheet::~Sheet() { EndPanel(); }

SideBySide::SideBySide() { BeginGroup(true, 0); }

SideBySide::~SideBySide() {
    if (Present().flexibleSpaces > 0) {
        // Go back to the end of the last item, without a gap, to measure the free width.
        ImGui::SameLine(0, 0);
        ShareOut(RoomFromCursor());
    }
    EndGroup();
}

Block::Block(float width) { BeginGroup(false, width); }

Block::~Block() {
    // The cursor is already one gap below the last item, and that gap is free too.
    ShareOut(ImGui::GetContentRegionAvail().y + spacing);
    float& right = ImGui::GetCurrentWindow()->DC.CursorMaxPos.x;
    // Makes ImGui count the full width, even if the content is narrower.
    right = std::max(right, Present().left + Present().width);
    EndGroup();
}

// Draws the card's background as high as the card was in the last frame. The present height is known only after the
// content has been drawn.
Card::Card(Colour ground) {
    const float width = Room();
    BeginGroup(false, width);
    const Vector2 corner = FromIm(ImGui::GetCursorScreenPos());
    // In the first frame no height is stored yet, and the card has no background.
    Fill({corner.x, corner.y, width, ImGui::GetStateStorage()->GetFloat(ImGui::GetID("height"))}, ground);
    ImGui::SetCursorScreenPos(ToIm(corner + cardPadding));
    // The inner group keeps the content off the edges: a card 300 wide leaves 284.
    BeginGroup(false, width - 2 * cardPadding);
}

Card::~Card() {
    EndGroup();
    // ItemRect() is now the inner group. The ID "height" must be made here, between the two
    // EndGroup() calls, to match the constructor's.
    const Rect content = ItemRect();
    ImGui::GetStateStorage()->SetFloat(ImGui::GetID("height"), content.height + 2 * cardPadding);
    // Stretches the outer group to the whole card, including the padding.
    ImGui::GetCurrentWindow()->DC.CursorMaxPos = {Present().left + Present().width, content.YMax() + cardPadding};
    EndGroup();
}

Scrolled::Scrolled(const std::string& name, Vector2& position, Vector2 size) {
    NextItem();
    Vector2& known = Pass().scrolledTo[ImGui::GetID(name.c_str())];
    ImGui::BeginChild(name.c_str(), ToIm(size), false, ImGuiWindowFlags_HorizontalScrollbar);
    if (position != known) { // other code has changed the scroll position since the last frame
        ImGui::SetScrollX(position.x);
        ImGui::SetScrollY(position.y);
        // A position past the end becomes the largest possible scroll.
        position = glm::min(position, {ImGui::GetScrollMaxX(), ImGui::GetScrollMaxY()});
    } else {
        position = {ImGui::GetScrollX(), ImGui::GetScrollY()};
    }
    // Remembered to tell a change by the caller from one by ImGui.
    known = position;
    ScrollWithFinger();
    // Comes after BeginChild(), so both values are measured inside the scrolled area.
    Pass().groups.push_back({.width = ImGui::GetContentRegionAvail().x, .left = ImGui::GetCursorScreenPos().x});
}

Scrolled::~Scrolled() {
    Pass().groups.pop_back();
    ImGui::EndChild();
}

Unusable::Unusable(bool condition) { ImGui::BeginDisabled(condition); }

Unusable::~Unusable() { ImGui::EndDisabled(); }

}

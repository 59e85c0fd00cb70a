#include "engine/ui/gui/Gui.h"
#include "engine/base/Shared.h"
#include "engine/device/Screen.h"
#include "engine/ui/gui/GuiSurface.h"
#include "engine/ui/text/TextTags.h"
#include <bit>
#include <imgui.h>
#include <map>

namespace engine::Gui {
namespace {

constexpr ImGuiCol backgrounds[] = {ImGuiCol_WindowBg, ImGuiCol_FrameBg, ImGuiCol_Button, ImGuiCol_ButtonHovered,
                                    ImGuiCol_ButtonActive};

// A panel, block or row that is being filled.
struct Group {
    bool isRow = false;
    float width = 0; // 0 if it has none of its own
    float left = ImGui::GetCursorScreenPos().x;
    int items = 0, flexibleSpaces = 0;
};

struct Pass {
    std::vector<Group> groups;
    std::map<ImGuiID, Vector2> scrolledTo;
};

ImVec2 ToIm(Vector2 vector) { return {vector.x, vector.y}; }
ImVec4 ToIm(Colour colour) { return {colour.r, colour.g, colour.b, colour.a}; }
Vector2 FromIm(ImVec2 vector) { return {vector.x, vector.y}; }
Colour ColourOf(ImGuiCol role) { return std::bit_cast<Colour>(ImGui::GetStyleColorVec4(role)); }

Group& Present() {
    std::vector<Group>& groups = Shared<Pass>().groups;
    if (groups.empty()) throw std::logic_error("a control of the GUI needs a panel around it");
    return groups.back();
}

// Goes to the next place in the group. Items are told apart by that place, so their texts may be equal or change.
int NextItem() {
    Group& group = Present();
    if (group.isRow && group.items > 0) ImGui::SameLine();
    return group.items++;
}

struct Item {
    Item() { ImGui::PushID(NextItem()); }
    ~Item() { ImGui::PopID(); }
};

void BeginGroup(bool isRow, float width) {
    ImGui::PushID(NextItem());
    ImGui::BeginGroup();
    Shared<Pass>().groups.push_back({isRow, width});
}

void EndGroup() {
    Shared<Pass>().groups.pop_back();
    ImGui::EndGroup();
    ImGui::PopID();
}

// From the cursor to the edge of the innermost block that has a width, or of the panel.
float RoomToTheRight() {
    const std::vector<Group>& groups = Shared<Pass>().groups;
    for (auto group = groups.rbegin(); group != groups.rend(); ++group)
        if (group->width > 0) return group->left + group->width - ImGui::GetCursorScreenPos().x;
    return ImGui::GetContentRegionAvail().x;
}

// Goes through a text word by word and answers with its size. With an origin it draws the words too.
Vector2 Write(std::string_view text, const Style& style, float width, std::optional<Vector2> origin = {}) {
    const ImFont* font = ImGui::GetFont();
    TextTags tags;
    Vector2 pen, size(0, style.fontSize);
    for (std::size_t begin = 0; tags.Read(text, begin), begin < text.size();) {
        const bool feed = text[begin] == '\n';
        const std::size_t end = feed ? begin + 1 : std::min(text.find_first_of(" <\n", begin + 1), text.size());
        std::string_view word = text.substr(begin, feed ? 0 : end - begin);
        begin = end;
        const auto length = [&] {
            return font->CalcTextSizeA(style.fontSize, largestFloat, 0, word.begin(), word.end()).x;
        };
        if (feed || (style.wrap && pen.x > 0 && pen.x + length() > width)) {
            pen = {0, pen.y + style.fontSize};
            if (word.starts_with(' ')) word.remove_prefix(1);
        }
        const ImU32 colour =
            ImGui::GetColorU32(ToIm(tags.GetColour().value_or(style.colour) * ColourOf(ImGuiCol_Text)));
        for (int stroke = 0; origin && stroke <= int(tags.Bold()); ++stroke)
            ImGui::GetWindowDrawList()->AddText(font, style.fontSize, ToIm(*origin + pen + Vector2(stroke, 0)), colour,
                                                word.begin(), word.end());
        pen.x += length();
        size = glm::max(size, pen + Vector2(0, style.fontSize));
    }
    return size;
}

// The icon and text of a control, and the box that they need.
struct Content {
    Content(std::string_view text, const Style& style, Ref<Sprite> icon, Vector2 padding)
        : text(text), style(style), icon(icon), padding(padding) {
        const float iconWidth = icon ? style.fontSize * iconRoom : 0;
        textWidth = (style.size.x > 0 ? style.size.x : RoomToTheRight()) - 2 * padding.x - iconWidth;
        size = Write(text, style, textWidth) + Vector2(iconWidth, 0);
        box = glm::mix(size + 2.0f * padding, style.size, glm::greaterThan(style.size, Vector2(0)));
        box = glm::max(box, 1.0f);
    }

    // Into the item that was just added.
    void Draw() const {
        if (!ImGui::IsItemVisible()) return;
        ImGui::PushClipRect(ImGui::GetItemRectMin(), ImGui::GetItemRectMax(), true);
        Vector2 origin = FromIm(ImGui::GetItemRectMin()) + padding +
                         glm::max(box - 2.0f * padding - size, 0.0f) * RoomBefore(style.align);
        if (icon && icon->GetTexture()) {
            const Rect& area = icon->Area();
            ImGui::GetWindowDrawList()->AddImage(icon->GetTexture().Get(), ToIm(origin), ToIm(origin + style.fontSize),
                                                 {area.x, area.YMax()}, {area.XMax(), area.y},
                                                 ImGui::GetColorU32(ImGuiCol_Text));
            origin.x += style.fontSize * iconRoom;
        }
        Write(text, style, textWidth, origin);
        ImGui::PopClipRect();
    }

    static constexpr float iconRoom = 1.25f; // in font sizes
    std::string_view text;
    const Style& style;
    Ref<Sprite> icon;
    Vector2 padding, size, box;
    float textWidth;
};

}

void Add(Component& owner, Callback<void()> draw) { GuiSurface::Get().Add(owner, draw); }

float Scale() { return GuiSurface::Get().Scale(); }

void SetScale(float scale) { GuiSurface::Get().SetScale(scale); }

Vector2 ScreenSize() { return Screen::Size() / Scale(); }

void Label(std::string_view text, const Style& style) {
    const Item item;
    const Content content(text, style, {}, {0, Present().isRow ? ImGui::GetStyle().FramePadding.y : 0});
    ImGui::Dummy(ToIm(content.box));
    content.Draw();
}

bool Button(std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Item item;
    const Content content(text, style, icon, FromIm(ImGui::GetStyle().FramePadding));
    const bool pressed = ImGui::Button("##button", ToIm(content.box));
    content.Draw();
    return pressed;
}

bool Toggle(bool& on, std::string_view text, const Style& style) {
    const SideBySide row;
    NextItem();
    const bool changed = ImGui::Checkbox("##toggle", &on);
    Label(text, style);
    return changed;
}

bool ToggleButton(bool& on, std::string_view text, const Style& style, Ref<Sprite> icon) {
    const Tinted dimmed(Colours::white, on ? Colour(1.3f, 1.3f, 1.3f, 2) : Colours::grey);
    const bool pressed = Button(text, style, icon);
    on ^= pressed;
    return pressed;
}

bool Slider(float& value, float min, float max, float width) {
    const Item item;
    ImGui::SetNextItemWidth(width);
    return ImGui::SliderFloat("##slider", &value, min, max, "%.2f", ImGuiSliderFlags_NoInput);
}

bool Pages(int& page, std::span<const std::string> names, const Style& style) {
    const SideBySide row;
    const int before = page;
    for (int i = 0; i < int(names.size()); ++i)
        if (bool on = i == before; ToggleButton(on, names[i], style)) page = i;
    return page != before;
}

void Tooltip(std::string_view text) {
    if (ImGui::IsItemHovered()) ImGui::SetTooltip("%s", std::string(text).c_str());
}

void Space(float length) {
    NextItem();
    ImGui::Dummy(Present().isRow ? ImVec2(length, 0) : ImVec2(0, length));
}

// What the rest leaves is known only at the end of the row, so this takes the share of the last pass.
void FlexibleSpace() {
    ++Present().flexibleSpaces;
    Space(ImGui::GetStateStorage()->GetFloat(ImGui::GetID("flexible")));
}

Panel::Panel(const std::string& title, Rect& rect) {
    // While the title is dragged the library moves the panel; at all other times the caller does.
    if (!ImGui::IsMouseDown(ImGuiMouseButton_Left)) ImGui::SetNextWindowPos(ToIm(rect.Min()));
    else ImGui::SetNextWindowPos(ToIm(rect.Min()), ImGuiCond_Appearing);
    ImGui::SetNextWindowSize(ToIm(rect.Size()));
    ImGui::Begin(title.empty() ? "##panel" : title.c_str(), nullptr,
                 ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse);
    rect.x = ImGui::GetWindowPos().x;
    rect.y = ImGui::GetWindowPos().y;
    Shared<Pass>().groups.emplace_back();
}

Panel::~Panel() {
    Shared<Pass>().groups.pop_back();
    ImGui::End();
}

SideBySide::SideBySide() { BeginGroup(true, 0); }

SideBySide::~SideBySide() {
    if (const int spaces = Present().flexibleSpaces) {
        ImGui::SameLine(0, 0);
        float& share = *ImGui::GetStateStorage()->GetFloatRef(ImGui::GetID("flexible"));
        share = std::max(share + RoomToTheRight() / spaces, 0.0f);
    }
    EndGroup();
}

Block::Block(float width) { BeginGroup(false, width); }

Block::~Block() {
    if (Present().width > 0) ImGui::Dummy({Present().width, 0});
    EndGroup();
}

Scrolled::Scrolled(const std::string& name, Vector2& position, Vector2 size) {
    NextItem();
    Vector2& known = Shared<Pass>().scrolledTo[ImGui::GetID(name.c_str())];
    ImGui::BeginChild(name.c_str(), ToIm(size), false, ImGuiWindowFlags_HorizontalScrollbar);
    if (position != known) { // the caller has scrolled
        ImGui::SetScrollX(position.x);
        ImGui::SetScrollY(position.y);
    } else {
        position = {ImGui::GetScrollX(), ImGui::GetScrollY()};
    }
    known = position;
    Shared<Pass>().groups.push_back({.width = ImGui::GetContentRegionAvail().x});
}

Scrolled::~Scrolled() {
    Shared<Pass>().groups.pop_back();
    ImGui::EndChild();
}

Tinted::Tinted(Colour content, Colour background) {
    ImGui::PushStyleColor(ImGuiCol_Text, ToIm(ColourOf(ImGuiCol_Text) * content));
    for (const ImGuiCol role : backgrounds) ImGui::PushStyleColor(role, ToIm(ColourOf(role) * background));
}

Tinted::~Tinted() { ImGui::PopStyleColor(1 + int(std::size(backgrounds))); }

}

/*
 * Draws the rows of one object and fills them in if the content lists none. OnCreate() makes rows
 * from the members of the other components. On each Draw(), neighbouring buttons are put side by
 * side, and every other row becomes a drop-down list, a value or a plain text. Values are read by
 * name through ShownMember::Read() on each call, so the rows follow the present state.
 * LoadAuthored() turns a bare member name from the content into a component and a name.
 */
#include "engine/ui/gui/DeveloperRows.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/gui/ComboBox.h"
#include "engine/ui/gui/Gui.h"

namespace engine {

REGISTER_TYPE(DeveloperRows);

namespace {

using Row = DeveloperRows::Row;

constexpr float labelShare = 0.36f;
constexpr Colour warning{0.66f, 0.16f, 0.33f};

// Returns a member's name in words: "m_playerLevel" becomes "Player level", "Action_ShowAll" becomes "Show all".
std::string InWords(std::string_view name) {
    // Without an underscore, rfind() returns npos, and npos + 1 is 0, so nothing is removed.
    name.remove_prefix(name.rfind('_') + 1);
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const bool startsWord = i > 0 && std::isupper(name[i]) && std::islower(name[i - 1]);
        if (startsWord) words += ' ';
        // A capital before another capital is kept: "showURL" becomes "Show URL".
        const bool isPlainWord = startsWord && i + 1 < name.size() && std::islower(name[i + 1]);
        words += char(i == 0 ? std::toupper(name[i]) : isPlainWord ? std::tolower(name[i]) : name[i]);
    }
    return words;
}

bool IsButton(const Row& row) { return !row.call.authored.empty() && !row.value.owner && !row.choice; }
std::string LabelOf(const Row& row) { return row.labelFrom.owner ? row.labelFrom.Read().ToText() : row.label; }

Gui::Style StyleOf(const Row& row, Gui::Style style, float width) {
    // A value that can't be read as a colour leaves the style's own.
    if (row.colour.owner) style.colour = row.colour.Read().As<Colour>().value_or(style.colour);
    if (row.fontSize.owner) style.fontSize = row.fontSize.Read().As<float>().value_or(style.fontSize);
    return style.WithWidth(width);
}

void DrawLabel(const Row& row) {
    Gui::Label(LabelOf(row), {.colour = Gui::Palette::faint, .size = {Gui::Room() * labelShare, 0}});
}

void DrawChoice(Row& row) {
    const Gui::SideBySide line;
    const bool hasButton = !row.call.authored.empty();
    if (!hasButton) DrawLabel(row);
    // With a button, the list comes first and takes 64% of the row; the button gets what is left.
    // Otherwise the label is already drawn and the list takes the rest.
    const float width = Gui::Room() * (hasButton ? 1 - labelShare : 1);
    if (int index = row.choice->Index(); Gui::Combo(index, row.choice->Options(), width)) row.choice->SetIndex(index);
    if (hasButton && Gui::Button(LabelOf(row), Gui::Skin().button.WithWidth(Gui::Room()))) row.call();
}

void DrawValue(Row& row) {
    const Value value = row.value.Read();
    const bool isFlag = value.GetKind() == Shape::Kind::Bool, hasCall = !row.call.authored.empty();
    if (isFlag && hasCall) {
        // Toggle() flips only this copy. The callback must change the real value, which is read
        // again at the next Draw().
        if (bool on = *value.As<bool>(); Gui::Toggle(on, LabelOf(row), StyleOf(row, Gui::Skin().label, Gui::Room())))
            row.call();
        return;
    }
    const std::string text = !isFlag ? value.ToText() : *value.As<bool>() ? "yes" : "no";
    if (hasCall) {
        const Gui::SideBySide line;
        DrawLabel(row);
        if (Gui::Button(text, StyleOf(row, Gui::Skin().button, Gui::Room()))) row.call();
        return;
    }
    // Without a label, the text takes the whole width.
    if (LabelOf(row).empty()) return Gui::Label(text, StyleOf(row, Gui::Skin().box, Gui::Room()));
    const Gui::SideBySide line;
    {
        // Put the label into a Block: directly in a row, it would be as high as a button.
        const Gui::Block label;
        DrawLabel(row);
    }
    const Gui::Block rest;
    Gui::Label(text, StyleOf(row, Gui::Skin().box, Gui::Room()));
}

}

Value ShownMember::Read() const { return owner ? NamedMember(*owner, name).Read() : Value(); }

void LoadAuthored(ShownMember& member, const Authored& data, Loader& loader) {
    if (!data.IsText()) return loader.LoadPlainly(member, data);
    std::vector<std::string_view> known;
    const Ref<Component> holder = loader.Holder().As<Component>();
    // Search from the holder's object upwards, so the nearest object with such a member wins.
    for (Ref<Object> object = holder ? &holder->GetObject() : nullptr; object; object = object->Parent()) {
        for (Component* component : object->Components()) {
            if (const BoundMember bound = FindMember(*component, data.text); bound && bound.member->IsReadable()) {
                member = {component, data.text};
                return;
            }
            // Collected for the message about an unknown name.
            for (const Member& other : component->GetType().members) known.push_back(other.name);
        }
    }
    loader.Unknown(data, "field or property", data.text, known);
}

void DeveloperRows::OnCreate() {
    // Rows from the content replace the automatic list.
    if (!m_rows.empty()) return;
    for (Component* component : GetObject().Components())
        if (component != this) ListMembersOf(*component);
}

void DeveloperRows::ListMembersOf(Component& component) {
    using enum Shape::Kind;
    for (const Member& member : component.GetType().members) {
        const std::string name(member.name);
        // Relies on the order of the enumerators: the kinds up to Enumeration are the simple ones.
        if (member.IsField() && member.shape().kind <= Enumeration)
            m_rows.push_back({.label = InWords(name), .value = {component, name}});
        else if (member.parameters.empty() && (name.starts_with("Action_") || name.starts_with("Trigger_")))
            m_rows.emplace_back(Row{.label = InWords(name)}).call.authored = {{component, name}};
    }
}

void DeveloperRows::Draw() {
    const Gui::Unusable unusable(!m_usable);
    for (std::span<Row> rest = m_rows; !rest.empty();) {
        const std::size_t buttons = std::ranges::find_if_not(rest, IsButton) - rest.begin();
        // Five buttons with two in a row give lines of 2, 2 and 1. A row that isn't a button
        // counts as 1, so the loop always moves on.
        const std::size_t count = std::clamp<std::size_t>(buttons, 1, std::max(m_buttonsInARow, 1));
        Row& row = rest.front();
        if (buttons > 0) DrawButtons(rest.first(count));
        else if (row.choice) DrawChoice(row);
        else if (row.value.owner) DrawValue(row);
        else Gui::Label(LabelOf(row), {.fontSize = 13, .wrap = true, .colour = Gui::Palette::faint});
        rest = rest.subspan(count);
    }
}

void DeveloperRows::DrawButtons(std::span<Row> rows) {
    const Gui::SideBySide line;
    const float width = Gui::Share(int(rows.size()));
    for (Row& row : rows) {
        Gui::Style style = StyleOf(row, Gui::Skin().button, width);
        if (row.warns) style.background = warning;
        // The first tap on a warning button only sets m_askingRow; the second one runs the
        // callback. A tap on another button takes the question away.
        const bool asks = m_askingRow == &row;
        if (!Gui::Button(asks ? "Really?" : LabelOf(row), style)) continue;
        m_askingRow = row.warns && !asks ? &row : nullptr;
        if (!m_askingRow) row.call();
    }
}

}

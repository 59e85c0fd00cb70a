#include "engine/ui/pointers/InputField.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <cmath>

namespace engine {

REGISTER_TYPE(InputField);

namespace {

constexpr float caretWidth = 5;
constexpr double blinkSeconds = 1.06;

std::size_t CharacterCount(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t position = 0; position < text.size(); NextCharacter(text, position)) ++count;
    return count;
}

std::string_view FirstCharacters(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    for (; count > 0 && end < text.size(); --count) NextCharacter(text, end);
    return text.substr(0, end);
}

// Removes line breaks, and blanks at both ends. They are often copied by accident from a page or a mail.
std::string AsOneLine(std::string_view text) {
    std::string line(Trimmed(text));
    std::erase_if(line, [](char byte) { return static_cast<unsigned char>(byte) < ' '; });
    return line;
}

}

const InputField::EditingKey InputField::s_editingKeys[] = {
    {KeyName::Left, &InputField::GoLeft},
    {KeyName::Right, &InputField::GoRight},
    {KeyName::Home, &InputField::GoToStart},
    {KeyName::End, &InputField::GoToEnd},
    {KeyName::SelectAll, &InputField::SelectAll},
    {KeyName::Backspace, &InputField::EraseBefore},
    {KeyName::Delete, &InputField::EraseBehind},
    {KeyName::Copy, &InputField::Copy},
    {KeyName::Cut, &InputField::Cut},
    {KeyName::Paste, &InputField::Paste},
};

void InputField::SetText(std::string_view text) {
    if (m_characterLimit > 0) text = FirstCharacters(text, m_characterLimit);
    if (text == m_text) return;
    m_shown = {};
    Write(std::string(text), text.size());
}

void InputField::SetLabel(Ref<Text> label) {
    m_label = label;
    Show();
}

void InputField::SetInteractable(bool interactable) {
    m_interactable = interactable;
    if (!interactable) SetFocused(false);
}

void InputField::SetFocused(bool focused) {
    if (focused && m_interactable && Active()) PointerSystem::Select(GetObject());
    if (focused) return;
    if (PointerSystem::Selected() == Ref(GetObject())) PointerSystem::Select({});
    EndEditing();
}

PointerEvents InputField::Handles() const {
    return PointerEvents::Press | PointerEvents::Click | PointerEvents::Selection;
}

void InputField::OnPointerClick(const PointerEvent& event) {
    const Range touchedPart = m_shown; // visible part of the text; stored now, because SetFocused() scrolls to the end
    SetFocused(true);
    if (!m_focused || !m_label) return;
    m_shown = {touchedPart.begin, std::min(touchedPart.end, m_text.size())};
    const Rectangle& box = m_label->GetRectangle();
    const float touched = box.ScreenToLocal(event.position).x - box.GetRect().x;
    std::size_t nearest = m_shown.begin;
    for (std::size_t next = nearest; next < m_shown.end; nearest = next) {
        next = Behind(next);
        if (WidthOf({m_shown.begin, nearest}) + WidthOf({m_shown.begin, next}) > 2 * touched) break;
    }
    GoTo(nearest);
}

void InputField::OnSelect(const PointerEvent&) {
    if (!m_interactable) return;
    m_focused = true;
    m_caret = m_anchor = m_text.size();
    Input::SetTyping(true);
    Show();
}

void InputField::OnUpdate() {
    if (!m_focused) return;
    for (const auto& [key, act] : s_editingKeys)
        if (Input::Pressed(key)) (this->*act)();
    if (!Input::TypedText().empty()) Replace(Selection(), Input::TypedText());
    Blink();
    if (Input::Pressed(KeyName::Return)) SetFocused(false);
}

void InputField::OnDisable() { SetFocused(false); }

// Shows a text that other code has written directly into m_text. Doesn't call OnChanged(), because that code already
// knows the text.
void InputField::OnValuesWritten() {
    if (m_characterLimit > 0) m_text.resize(FirstCharacters(m_text, m_characterLimit).size());
    m_caret = m_anchor = m_text.size();
    m_shown = {};
    SetInteractable(m_interactable);
    Show();
}

std::size_t InputField::Before(std::size_t position) const {
    std::size_t last = 0;
    for (std::size_t next = 0; next < position; NextCharacter(m_text, next)) last = next;
    return last;
}

std::size_t InputField::Behind(std::size_t position) const {
    if (position < m_text.size()) NextCharacter(m_text, position);
    return position;
}

void InputField::GoTo(std::size_t position) {
    m_caret = position;
    if (!Input::Held(KeyName::Shift)) m_anchor = position;
    Show();
}

// Moves the caret one character to the left. If text is selected and Shift is not held, moves it to the selection's
// left end.
void InputField::GoLeft() {
    const bool leaves = Selection().Length() > 0 && !Input::Held(KeyName::Shift);
    GoTo(leaves ? Selection().begin : Before(m_caret));
}

void InputField::GoRight() {
    const bool leaves = Selection().Length() > 0 && !Input::Held(KeyName::Shift);
    GoTo(leaves ? Selection().end : Behind(m_caret));
}

void InputField::SelectAll() {
    m_anchor = 0;
    m_caret = m_text.size();
    Show();
}

void InputField::EraseBefore() {
    Replace(Selection().Length() > 0 ? Selection() : Range{Before(m_caret), m_caret}, {});
}

void InputField::EraseBehind() {
    Replace(Selection().Length() > 0 ? Selection() : Range{m_caret, Behind(m_caret)}, {});
}

void InputField::Copy() {
    if (Selection().Length() > 0) Device::SetClipboard(std::string(Selected()));
}

void InputField::Cut() {
    Copy();
    Replace(Selection(), {});
}

void InputField::Paste() { Replace(Selection(), AsOneLine(Device::Clipboard())); }

void InputField::Replace(Range range, std::string_view inserted) {
    std::string text = m_text;
    text.erase(range.begin, range.Length());
    if (m_characterLimit > 0)
        inserted =
            FirstCharacters(inserted, m_characterLimit - std::min<std::size_t>(CharacterCount(text), m_characterLimit));
    text.insert(range.begin, inserted);
    m_shown.begin = std::min(m_shown.begin, range.begin);
    Write(std::move(text), range.begin + inserted.size());
}

void InputField::Write(std::string text, std::size_t caret) {
    const bool changes = text != m_text;
    m_text = std::move(text);
    m_caret = m_anchor = caret;
    Show();
    if (changes) m_onChanged(m_text);
}

void InputField::EndEditing() {
    if (!std::exchange(m_focused, false)) return;
    Input::SetTyping(false);
    Show();
    m_onEditingEnded(m_text);
}

float InputField::WidthOf(Range range) const {
    return m_label->WidthOf(std::string_view(m_text).substr(range.begin, range.Length()));
}

// Scrolls just far enough to show the caret. Scrolls back if there is free space after the end of the text.
void InputField::ScrollToCaret(float room) {
    std::size_t& begin = m_shown.begin;
    begin = m_focused ? std::min(begin, m_caret) : 0;
    while (begin < m_caret && m_focused && WidthOf({begin, m_caret}) > room) begin = Behind(begin);
    while (begin > 0 && WidthOf({Before(begin), m_text.size()}) <= room) begin = Before(begin);
    m_shown.end = m_text.size();
    while (m_shown.end > begin && WidthOf(m_shown) > room) m_shown.end = Before(m_shown.end);
}

void InputField::Show() {
    if (m_placeholder) m_placeholder->SetActive(m_text.empty() && !m_focused);
    if (!m_label) return;
    ScrollToCaret(m_label->GetRectangle().Width() - caretWidth);
    m_label->SetReadsTags(false);
    m_label->SetText(std::string_view(m_text).substr(m_shown.begin, m_shown.Length()));
    m_caretMoved = Clock::UnscaledTime();
    ShowCaret();
}

void InputField::ShowCaret() {
    const Range selected{std::max(Selection().begin, m_shown.begin), std::min(Selection().end, m_shown.end)};
    if (m_caretMark) m_caretMark->SetFromEdge(Axis::Horizontal, WidthOf({m_shown.begin, m_caret}), caretWidth);
    if (m_selectionMark)
        m_selectionMark->SetFromEdge(Axis::Horizontal, WidthOf({m_shown.begin, selected.begin}), WidthOf(selected));
    if (m_selectionMark) m_selectionMark->GetObject().SetActive(m_focused && Selection().Length() > 0);
    Blink();
}

void InputField::Blink() {
    if (!m_caretMark) return;
    const double phase = std::fmod(Clock::UnscaledTime() - m_caretMoved, blinkSeconds);
    m_caretMark->GetObject().SetActive(m_focused && phase < blinkSeconds / 2);
}

}

#include "engine/ui/pointers/InputField.h"
#include "engine/device/Input.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/PointerSystem.h"

namespace engine {

REGISTER_TYPE(InputField);

namespace {

void EraseLastCharacter(std::string& text) {
    std::size_t last = 0;
    for (std::size_t position = 0; position < text.size(); NextCharacter(text, position)) last = position;
    text.resize(last);
}

}

void InputField::SetText(std::string_view text) {
    text = WithinLimit(text);
    if (text == m_text) return;
    m_text = text;
    Show();
    m_onChanged(m_text);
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

void InputField::OnSelect(const PointerEvent&) {
    if (!m_interactable) return;
    m_focused = true;
    Input::SetTyping(true);
    Show();
}

void InputField::OnUpdate() {
    if (!m_focused) return;
    const bool erases = Input::Pressed(KeyName::Backspace);
    if (erases || !Input::TypedText().empty()) {
        std::string text = m_text;
        if (erases) EraseLastCharacter(text);
        SetText(text.append(Input::TypedText()));
    }
    if (Input::Pressed(KeyName::Return)) SetFocused(false);
}

void InputField::OnDisable() { SetFocused(false); }

// A binding has written the text, and needs not be told of it.
void InputField::OnValuesWritten() {
    m_text.resize(WithinLimit(m_text).size());
    SetInteractable(m_interactable);
    Show();
}

std::string_view InputField::WithinLimit(std::string_view text) const {
    if (m_characterLimit <= 0) return text;
    std::size_t end = 0;
    for (int count = 0; count < m_characterLimit && end < text.size(); ++count) NextCharacter(text, end);
    return text.substr(0, end);
}

void InputField::EndEditing() {
    if (!std::exchange(m_focused, false)) return;
    Input::SetTyping(false);
    Show();
    m_onEditingEnded(m_text);
}

void InputField::Show() {
    if (m_placeholder) m_placeholder->SetActive(m_text.empty() && !m_focused);
    if (!m_label) return;
    m_label->SetReadsTags(false);
    m_label->SetText(m_focused ? m_text + "|" : m_text);
}

}

#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

class Text;

// One line that the player types into. It has the focus while its object is selected; a tap selects it.
class InputField final : public Component, public PointerHandler {
public:
    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text);
    void SetLabel(Ref<Text> label);
    bool Interactable() const { return m_interactable; }
    void SetInteractable(bool interactable);

    bool Focused() const { return m_focused; }
    void SetFocused(bool focused);

    CallbackList<std::string>& OnChanged() { return m_onChanged; }           // also when code sets another text
    CallbackList<std::string>& OnEditingEnded() { return m_onEditingEnded; } // on return, or when the focus is lost

    PointerEvents Handles() const override;
    void OnPointerClick(const PointerEvent&) override { SetFocused(true); }
    void OnSelect(const PointerEvent&) override;
    void OnDeselect(const PointerEvent&) override { EndEditing(); }

protected:
    void OnEnable() override { Show(); }
    void OnUpdate() override;
    void OnDisable() override;
    void OnValuesWritten() override;

private:
    std::string_view WithinLimit(std::string_view text) const;
    void EndEditing();
    void Show();

    std::string m_text;
    int m_characterLimit = 0; // 0 for none
    bool m_interactable = true;
    Ref<Text> m_label;
    Ref<Object> m_placeholder; // active while there is no text
    CallbackList<std::string> m_onChanged, m_onEditingEnded;

    bool m_focused = false;

    DESCRIBE(InputField, Component, m_text, m_characterLimit, m_interactable, m_label, m_placeholder, m_onChanged,
             m_onEditingEnded)
};

}

#pragma once
#include "engine/device/Input.h"
#include "engine/scene/CallbackList.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

class Text;

// A text field with one line. It has the focus while its object is selected, for example after a tap. The label shows
// the part of the text around the caret.
class InputField final : public Component, public PointerHandler, public RectangleWatcher {
public:
    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text);
    void SetLabel(Ref<Text> label);
    bool Interactable() const { return m_interactable; }
    void SetInteractable(bool interactable);

    bool Focused() const { return m_focused; }
    void SetFocused(bool focused);

    CallbackList<std::string>& OnChanged() { return m_onChanged; } // also called when code changes the text
    // Called when the field loses the focus, for example because the player has pressed the Return key.
    CallbackList<std::string>& OnEditingEnded() { return m_onEditingEnded; }

    PointerEvents Handles() const override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnSelect(const PointerEvent&) override;
    void OnDeselect(const PointerEvent&) override { EndEditing(); }
    void OnResized() override { Show(); }

protected:
    void OnEnable() override { Show(); }
    void OnUpdate() override;
    void OnDisable() override;
    void OnValuesWritten() override;

private:
    // A part of the text, as positions in bytes.
    struct Range {
        std::size_t Length() const { return end - begin; }
        std::size_t begin = 0, end = 0;
    };
    struct EditingKey {
        KeyName key;
        void (InputField::*act)();
    };
    static const EditingKey s_editingKeys[];

    Range Selection() const { return {std::min(m_caret, m_anchor), std::max(m_caret, m_anchor)}; }
    std::string_view Selected() const {
        return std::string_view(m_text).substr(Selection().begin, Selection().Length());
    }
    std::size_t Before(std::size_t position) const;
    std::size_t Behind(std::size_t position) const;

    void GoTo(std::size_t position);
    void GoLeft();
    void GoRight();
    void GoToStart() { GoTo(0); }
    void GoToEnd() { GoTo(m_text.size()); }
    void SelectAll();
    void EraseBefore();
    void EraseBehind();
    void Copy();
    void Cut();
    void Paste();
    void Replace(Range range, std::string_view inserted);
    void Write(std::string text, std::size_t caret);
    void EndEditing();

    float WidthOf(Range range) const;
    void ScrollToCaret(float room);
    void Show();
    void ShowCaret();
    void Blink();

    std::string m_text;
    int m_characterLimit = 0; // 0: no limit
    bool m_interactable = true;
    Ref<Text> m_label;
    Ref<Object> m_placeholder;                   // active while the field is empty and has no focus
    Ref<Rectangle> m_caretMark, m_selectionMark; // children of the label
    CallbackList<std::string> m_onChanged, m_onEditingEnded;

    bool m_focused = false;
    std::size_t m_caret = 0, m_anchor = 0; // the selection is between them
    Range m_shown;                         // the part of the text that the label shows
    double m_caretMoved = 0;               // unscaled time of the caret's last move

    DESCRIBE(InputField, Component, m_text, m_characterLimit, m_interactable, m_label, m_placeholder, m_caretMark,
             m_selectionMark, m_onChanged, m_onEditingEnded)
};

}

#pragma once
#include "core/Engine.h"
#include "services/server/VriskServerInfo.h"

namespace engine {
class Text;
}
class ButtonState;
class DebugCheckBox;

// The button of one server in the Dialog_DebugVriskServerLogin.
class DialogContent_VriskServerSelectionEntry : public Component {
public:
    void Initialise(VriskServerInfo server);
    const VriskServerInfo& ServerInfo() const { return m_serverInfo; }
    void SetHighlighted(bool highlighted);

protected:
    void OnEnable() override { SetHighlighted(false); }

private:
    Ref<ButtonState> m_buttonState;
    Ref<Text> m_textDisplay;
    Ref<DebugCheckBox> m_isOnline;

    VriskServerInfo m_serverInfo;

    DESCRIBE(DialogContent_VriskServerSelectionEntry, Component, m_buttonState, m_textDisplay, m_isOnline)
};

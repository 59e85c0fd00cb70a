#pragma once
#include "progress/liveevents/dialogs/DialogContent_ServerEventPrefab.h"

class DialogPanel;

// A dialog of a live event. Opened with DialogStack::ShowDialog and a DialogContentData. The dialog's content is a copy
// of an object in the event's bundle.
class Dialog_ServerEventPrefab : public PrefabContentDialog<DialogContent_ServerEventPrefab> {
public:
    // Names of the two dialogs of this class in the interface scene.
    static constexpr std::string_view ServerEventDialog = "Server Event Dialog";
    static constexpr std::string_view ServerTakeoverEvent = "Server Takeover Event";

protected:
    void InstantiateContent(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;

private:
    Ref<DialogPanel> m_panel; // plays the closing animation

    DESCRIBE(Dialog_ServerEventPrefab, DialogRoot, m_contentRoot, m_panel)
};

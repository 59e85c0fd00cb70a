#pragma once
#include "progress/liveevents/dialogs/DialogContent_ServerEventPrefab.h"

class DialogPanel;

// An empty frame for the dialog template of an event's bundle. Its parameters are a DialogContentData.
class Dialog_ServerEventPrefab : public PrefabContentDialog<DialogContent_ServerEventPrefab> {
public:
    // The two frames in the scene.
    static constexpr std::string_view ServerEventDialog = "Server Event Dialog";
    static constexpr std::string_view ServerTakeoverEvent = "Server Takeover Event";

protected:
    void InstantiateContent(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;

private:
    Ref<DialogPanel> m_panel; // pops out before the dialog closes

    DESCRIBE(Dialog_ServerEventPrefab, DialogRoot, m_contentRoot, m_panel)
};

#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include <any>

namespace engine {
class SoundClip;
}
class DialogRoot;

// Shows dialogs one at a time, in the order of the requests, above a dark background. Lives in the interface scene.
class DialogStack : public MonoSingleton<DialogStack>, public IConditionalLogger {
public:
    static bool IsInitialized() { return NotNull() && Instance()->m_initialised; }

    // Shows the dialog as soon as all earlier ones have closed, if its CanShow allows it. Returns the dialog, or null
    // for an unknown identifier.
    static Ref<DialogRoot> ShowDialog(std::string_view identifier, std::any parameters = {});
    // All HideDialog functions close the dialog that is shown, even if the argument names a queued dialog.
    static void HideDialog() { Instance()->CloseDialog(); }
    static void HideDialog(Ref<DialogRoot> dialog);
    static void HideDialog(std::string_view identifier);

    static bool IsDialogShown() { return NotNull() && Instance()->m_isDialogShown; }
    static Ref<DialogRoot> CurrentDialog();
    static std::string GetDialogShown(); // empty if no dialog is shown
    static bool GetDialogShownOrQueued(std::string_view identifier);
    static int QueueSize() { return NotNull() ? int(Instance()->m_dialogShowRequestQueue.size()) : 0; }
    static const std::vector<std::string>& DialogPageIDs() { return Instance()->m_dialogPageIDs; }

    // If two dialogs have the same identifier, the first is kept.
    void RegisterDialogRoot(DialogRoot& dialog);
    Ref<DialogRoot> FindDialog(std::string_view identifier) const;
    // Shows or hides the dark background. Used by screens with dialog-like panels of their own.
    void SetBackgroundNeeded(bool needed) { m_backgroundNeeded = needed; }
    void CloseDialog();
    // Sends the message "DialogPushed" or "DialogPopped" to all objects of the dialog.
    void InformDialog(Ref<Object> dialog, bool pushed);

protected:
    void OnStart() override { m_initialised = true; }
    void OnUpdate() override;

private:
    struct DialogShowRequest {
        Ref<DialogRoot> dialogRoot;
        std::any parameters;
    };

    void Enqueue(DialogRoot& dialog, std::any parameters);
    void ShowHead();
    void Close(DialogRoot& dialog);

    Ref<SoundClip> m_clipDialogTransition;
    Ref<Object> m_DialogCanvas;

    std::map<std::string, Ref<DialogRoot>, std::less<>> m_DialogRoots;
    std::vector<std::string> m_dialogPageIDs;               // in the order of registration
    std::deque<DialogShowRequest> m_dialogShowRequestQueue; // the first dialog is shown, the others wait
    Ref<DialogRoot> m_currentDialog;
    bool m_initialised = false, m_isDialogShown = false;
    bool m_backgroundNeeded = false, m_backgroundActive = false;

    DESCRIBE(DialogStack, MonoSingleton<DialogStack>, m_clipDialogTransition, m_DialogCanvas, SetBackgroundNeeded,
             CloseDialog)
};

#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include <any>

namespace engine {
class SoundClip;
}
class DialogRoot;

// Shows dialogs one at a time, in the order in which they were asked for, above a shared dark background. It raises
// "OnDialogShown" for each, "CloseDialog" with the identifier, and "OnDialogHidden" when none is left; a dialog's
// objects get the messages "DialogPushed" and "DialogPopped". Lives in the interface scene.
class DialogStack : public MonoSingleton<DialogStack>, public IConditionalLogger {
public:
    static bool IsInitialized() { return NotNull() && Instance()->m_initialised; }

    // Answers with the dialog for the caller to fill in, also when it only waits or may not show; none if it is
    // unknown.
    static Ref<DialogRoot> ShowDialog(std::string_view identifier, std::any parameters = {});
    // Each closes the dialog that is shown, even when it names one that still waits.
    static void HideDialog() { Instance()->CloseDialog(); }
    static void HideDialog(Ref<DialogRoot> dialog);
    static void HideDialog(std::string_view identifier);

    static bool IsDialogShown() { return NotNull() && Instance()->m_isDialogShown; }
    static Ref<DialogRoot> CurrentDialog();
    static std::string GetDialogShown(); // empty without one
    static bool GetDialogShownOrQueued(std::string_view identifier);
    static int QueueSize() { return NotNull() ? int(Instance()->m_dialogShowRequestQueue.size()) : 0; }
    static const std::vector<std::string>& DialogPageIDs() { return Instance()->m_dialogPageIDs; }

    // Of two with one identifier the first stays.
    void RegisterDialogRoot(DialogRoot& dialog);
    Ref<DialogRoot> FindDialog(std::string_view identifier) const;
    // For screens with dialog-like panels of their own.
    void SetBackgroundNeeded(bool needed) { m_backgroundNeeded = needed; }
    void CloseDialog();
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

    // Authored
    Ref<SoundClip> m_clipDialogTransition;
    Ref<Object> m_DialogCanvas;

    std::map<std::string, Ref<DialogRoot>, std::less<>> m_DialogRoots;
    std::vector<std::string> m_dialogPageIDs;               // in the order of registration
    std::deque<DialogShowRequest> m_dialogShowRequestQueue; // the first is shown
    Ref<DialogRoot> m_currentDialog;
    bool m_initialised = false, m_isDialogShown = false;
    bool m_backgroundNeeded = false, m_backgroundActive = false;

    DESCRIBE(DialogStack, MonoSingleton<DialogStack>, m_clipDialogTransition, m_DialogCanvas, SetBackgroundNeeded,
             CloseDialog)
};

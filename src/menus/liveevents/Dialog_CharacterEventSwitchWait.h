#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/DialogRoot.h"

// Shows a character of the store above a bar, for whoever makes the player wait for him.
class Dialog_CharacterEventSwitchWait : public DialogRoot {
public:
    static constexpr std::string_view DialogName = "Character Event Switch Wait Dialog";

    static void Display(const StoreEntry* character);
    static bool CurrentlyDisplayed() { return Shared<Download>().currentlyDisplayed; }
    static void AllowProgress(bool allow) { Shared<Download>().allowProgress = allow; }
    // From 0 to 1. It counts only while the dialog shows, and there only if it is allowed or forced.
    static void SetProgress(float progress, bool force);
    static void CloseDialog();

    float DownloadSliderVal() const { return Shared<Download>().downloadProgress; }

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    struct Download {
        const StoreEntry* characterEntryToDisplay = nullptr;
        float downloadProgress = 0;
        bool currentlyDisplayed = false, allowProgress = false;
    };

    Ref<Object> m_characterSpriteRoot; // authored

    std::string m_characterNameLabel;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_CharacterEventSwitchWait, DialogRoot, m_characterSpriteRoot, m_characterNameLabel,
             DownloadSliderVal)
};

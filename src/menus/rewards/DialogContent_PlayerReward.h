#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "progress/rewards/RewardAnnouncement.h"

class Dialog_PlayerReward;

// Shows the rewards that the store has given, one at a time, newest first. Lives on the root of the "Rewards Dialog",
// which opens once for each reward.
class DialogContent_PlayerReward : public MonoSingleton<DialogContent_PlayerReward> {
public:
    using Reason = RewardReason;
    using DialogType = RewardDialogType;
    static constexpr std::string_view DialogID = "Rewards Dialog";
    // Maximum number of rewards that wait to be shown. If there are more, the oldest is dropped.
    static constexpr std::size_t ContentPoolSize = 10;

    struct Content {
        Strings titleLoc = "DIALOG_CONGRATS"_text, infoLoc = Strings::NONE, buttonLoc = "BUTTON_COOL"_text;
    };

    static Content GetContent(Reason reason);
    // Call this with true to hold rewards back. The next call with false shows only the newest of them.
    static void DelayShow(bool delayed);
    static bool ShowDelayed() { return NotNull() && Instance()->m_showDelayed; }

    // Shows the newest waiting reward. If there is none, closes the dialog.
    void Action_ShowNewest();
    void Action_HideViews();

protected:
    void OnStart() override;

private:
    void ActivateAndShowContent(const RewardAnnouncement& announcement);
    Dialog_PlayerReward& ViewFor(DialogType type) const;

    Ref<Dialog_PlayerReward> m_simpleDialog, m_doubleDialog, m_cardsReward;

    std::deque<RewardAnnouncement> m_stackedContent; // newest last
    std::optional<RewardAnnouncement> m_delayedShow;
    bool m_showDelayed = false;

    DESCRIBE(DialogContent_PlayerReward, MonoSingleton<DialogContent_PlayerReward>, m_simpleDialog, m_doubleDialog,
             m_cardsReward, Action_ShowNewest, Action_HideViews)
};

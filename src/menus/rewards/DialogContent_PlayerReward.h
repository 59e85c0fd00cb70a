#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "progress/rewards/RewardAnnouncement.h"

class Dialog_PlayerReward;

// Announces what the store has given as a reward: each in a showing of its own of the "Rewards Dialog", the newest
// first, in one of three views. On the root of that dialog; without it nothing is announced.
class DialogContent_PlayerReward : public MonoSingleton<DialogContent_PlayerReward> {
public:
    using Reason = RewardReason;
    using DialogType = RewardDialogType;
    static constexpr std::string_view DialogID = RewardAnnouncement::DialogID;
    static constexpr std::size_t ContentPoolSize = 10; // with more waiting, the oldest is not announced

    // What is said for a reason.
    struct Content {
        Strings titleLoc = "DIALOG_CONGRATS"_text, infoLoc = Strings::NONE, buttonLoc = "BUTTON_COOL"_text;
    };

    static Content GetContent(Reason reason);
    // Holds announcements back while it is on; the last of them is made when it goes off.
    static void DelayShow(bool delayed);
    static bool ShowDelayed() { return NotNull() && Instance()->m_showDelayed; }

    // The dialog's own calls, as it shows and hides.
    void Action_ShowNewest();
    void Action_HideViews();

protected:
    void OnStart() override;

private:
    void ActivateAndShowContent(const RewardAnnouncement& announcement);
    Dialog_PlayerReward& ViewFor(DialogType type) const;

    Ref<Dialog_PlayerReward> m_simpleDialog, m_doubleDialog, m_cardsReward; // authored

    std::deque<RewardAnnouncement> m_stackedContent; // the newest last
    std::optional<RewardAnnouncement> m_delayedShow;
    bool m_showDelayed = false;

    DESCRIBE(DialogContent_PlayerReward, MonoSingleton<DialogContent_PlayerReward>, m_simpleDialog, m_doubleDialog,
             m_cardsReward, Action_ShowNewest, Action_HideViews)
};

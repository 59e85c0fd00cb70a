#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/dialogs/EventDialogContext.h"
#include "progress/liveevents/effects/EffectProgress.h"

namespace ZoltVrisk::Server {

struct EventDialogProgressData {
    bool HasShownComingSoonNotification = false, HasShownStartNotification = false;
    bool HasShownEndDialog = false, HasShownInProgressDialog = false;

    DESCRIBE(EventDialogProgressData, void, HasShownComingSoonNotification, HasShownStartNotification,
             HasShownEndDialog, HasShownInProgressDialog)
};

// Base of the effects that announce a live event on the main menu. The event can't start or close until the dialog
// about it has been shown.
template <class Message> class AnnouncementEffect : public NetworkEventEffect<Message>, public IEventBannerProvider {
public:
    bool IsActive(EventStatus status) const override { return status != EventStatus::Closed; }
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;

    bool ShouldShowMainMenuEventBanner() const override;
    void ShowDialogFromEventBanner() override;

protected:
    void OnEffectUpdated(EventEffect::EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override { return m_progress.Text(); }

    virtual double ComingSoonHours() const = 0;
    virtual bool HasLastWord() const { return true; } // true if the end of the event needs a dialog
    virtual bool CanShowEventDialog() const = 0;
    // Overrides must call MarkAsShown, at once or when the dialog closes.
    virtual void ShowEventDialog(EventDialogState state) = 0;
    void MarkAsShown(EventDialogState state);

private:
    Routine AnnounceComingSoon();
    Routine AnnounceStart();
    Routine AnnounceEnd();
    EventDialogState Outcome() const;

    EffectProgress<EventDialogProgressData> m_progress;
    Ref<Running> m_pendingDialog;
};

extern template class AnnouncementEffect<GameServerAPI::EventEffectClassicAnnouncement>;
extern template class AnnouncementEffect<GameServerAPI::EventEffectTakeoverDialog>;

}

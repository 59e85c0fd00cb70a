#pragma once
#include "menus/liveevents/effects/AnnouncementEffect.h"
#include "progress/liveevents/EventData.h"

class DialogContent_ServerEventPrefab;

namespace ZoltVrisk::Server {

// Announces its event through the dialog template of its bundle. A dialog counts as shown once it is asked for; a stage
// that the template lacks never is.
class EventEffectTakeoverDialog : public AnnouncementEffect<GameServerAPI::EventEffectTakeoverDialog> {
public:
    bool ShouldShowMainMenuEventBanner() const override;
    Ref<Texture> GetBannerIcon() const override { return Assets() ? Assets()->eventIcon : nullptr; }
    std::string GetTextTitle() const override;

private:
    double ComingSoonHours() const override { return EffectNetworkData().comingSoonNotificationTime; }
    bool CanShowEventDialog() const override;
    void ShowEventDialog(EventDialogState state) override;

    const EventData::EffectTakeoverDialogData* Assets() const;
    Ref<DialogContent_ServerEventPrefab> Template() const;
    bool CanShow(EventDialogState state) const;
    EventDialogContext CreateDialogContext(EventDialogState state) const;
    std::string ButtonURL() const; // for the device's country
};

}

using ZoltVrisk::Server::EventEffectTakeoverDialog;

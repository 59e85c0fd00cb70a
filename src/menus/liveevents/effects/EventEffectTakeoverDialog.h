#pragma once
#include "menus/liveevents/effects/AnnouncementEffect.h"
#include "progress/liveevents/EventData.h"

class DialogContent_ServerEventPrefab;

namespace ZoltVrisk::Server {

// Announces a live event with dialogs from a template in the event's bundle. The template needs dialogs for start,
// success and failure, or the event may never start or close.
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
    std::string ButtonURL() const; // the address for the device's country, or else the default one
};

}

using ZoltVrisk::Server::EventEffectTakeoverDialog;

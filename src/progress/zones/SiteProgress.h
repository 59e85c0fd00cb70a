#pragma once
#include "common/messages/TrackZone.h"
#include "progress/zones/BuilderSaveData.h"

// What the player has built on one zone's site, and what can be built next. A pin is one thing to build. Owned by the
// site's BuilderPinManager.
class SiteProgress {
public:
    // Highest number of buildings on offer at a time. Until the player has built something, only one is on offer.
    static constexpr int maxOffers = 3;

    struct Pin {
        bool HasVariant(int index) const { return index >= 0 && index < variantCount; }

        int location = 0; // index of the building's place on the site
        int variantCount = 1;
        ActivePinData terms;
    };

    static std::string GeneratePropertyStoreID(TrackZone zone);
    static BuilderSaveData RetrieveSaveData(TrackZone zone); // empty if there is no valid record
    // Returns the number of offered pins in this zone for which the player has enough animals. If `affordableOnly` is
    // true, only counts pins that the player can also pay for.
    static int GetBuildablePinCountForZone(TrackZone zone, bool affordableOnly);
    // Like GetBuildablePinCountForZone, but for all available zones together.
    static int GetBuildablePinCount(bool affordableOnly);

    SiteProgress() = default;
    SiteProgress(TrackZone zone, std::vector<Pin> pins);

    const BuilderSaveData& Record() const { return m_record; }
    void Load();
    void Save() const;
    // Offers the player another building. Returns the index of the building's pin, or nullopt if none can be offered.
    std::optional<int> OfferNext();
    void Build(int pin, int variant);

private:
    bool IsPin(int index) const { return index >= 0 && index < std::ssize(m_pins); }
    bool Fits(const BuilderSaveData& saved) const;
    bool IsToCome(int pin) const;
    bool IsLocationOccupied(int location) const;

    TrackZone m_zone{};
    std::vector<Pin> m_pins;
    BuilderSaveData m_record;
    bool m_fits = false; // false if the saved record doesn't fit this zone; Save then does nothing
};

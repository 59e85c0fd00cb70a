#pragma once
#include "progress/zones/BuilderSaveData.h"

// What the player has built on one zone's site, and what he may build next. A pin is its place in the order of
// building. The site's BuilderPinManager owns this, says which pins there are, and shows what stands where.
class SiteProgress {
public:
    static constexpr int maxOffers = 3; // and 1 until the first build

    struct Pin {
        bool HasVariant(int index) const { return index >= 0 && index < variantCount; }

        int location = 0; // pins that share one are offered one after the other
        int variantCount = 1;
        ActivePinData terms;
    };

    // Any zone, as of the last save
    static std::string GeneratePropertyStoreID(TrackZone zone); // its name in the save
    static BuilderSaveData RetrieveSaveData(TrackZone zone); // empty where there is no record, or none that can be read
    // Pins on offer for which the player has the animals: in that zone, or in all.
    static int GetBuildablePinCountForZone(TrackZone zone, bool affordableOnly);
    static int GetBuildablePinCount(bool affordableOnly);

    SiteProgress() = default; // nothing to build
    SiteProgress(TrackZone zone, std::vector<Pin> pins);

    const BuilderSaveData& Record() const { return m_record; }
    void Load();
    void Save() const;
    std::optional<int> OfferNext(); // none while enough are on offer, or the others wait for their locations
    void Build(int pin, int variant);

private:
    bool IsPin(int index) const { return index >= 0 && index < std::ssize(m_pins); }
    bool Fits(const BuilderSaveData& saved) const;
    bool IsToCome(int pin) const;
    bool IsLocationOccupied(int location) const;

    TrackZone m_zone{};
    std::vector<Pin> m_pins;
    BuilderSaveData m_record;
    bool m_fits = false; // a record that does not fit the site is left as it is
};

#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StorePurchases.h"
#include "services/tuning/GameData.h"

namespace engine {
class Sprite;
}

// Runs one promotion at a time: the starter pack for new players, or double star rings during a live event. Lives in
// the global scene.
class StorePromoManager : public MonoSingleton<StorePromoManager> {
public:
    ENUMERATION(StorePromotionRoots, Starter_pack, X2_rings)
    static constexpr std::string_view STORE_PROMO_BUNDLE_ID = "starter_bundle";

    struct PromoData {
        Ref<Sprite> m_icon;
        Strings m_titleId = Strings::NONE, m_descriptionId = Strings::NONE;
        std::string m_storeBundleId, m_dialogId = "s_dialog_generic_store_promo";

        DESCRIBE(PromoData, void, m_icon, m_titleId, m_descriptionId, m_storeBundleId, m_dialogId)
    };
    struct StorePromo {
        StorePromotionRoots m_promoID;
        const PromoData* m_promoData;
        int m_runsConstraint; // number of runs between two showings of the promotion's dialog
        DateTime m_endDate;   // in UTC; not used for the starter pack
    };

    // Null if no promotion is running. Don't keep the pointer.
    static const StorePromo* GetActivePromotion() { return NotNull() ? Instance()->m_activeStorePromo : nullptr; }
    static bool IsActive(StorePromotionRoots promotion);
    static TimeSpan GetActiveTimeLeft();
    static void ShowActiveDialog();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    TimeSpan GetTimeRemaining(const StorePromo& promotion) const;
    void SetActivePromotion();
    std::optional<StorePromo> ConfigureX2StorePromo() const;
    void ShowStarterPack() const;
    bool ShowPromo() const;

    void Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type);
    void Event_EventAction(const Event& event, Event::EventActions action);
    void Event_MainMenuActive();
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    PromoData m_starterData, m_x2Data;

    int m_hoursToRunStarter = 0, m_starterInitalRunsConstraint = 0;
    std::optional<StorePromo> m_starterPromo, m_x2Promo;
    const StorePromo* m_activeStorePromo = nullptr; // m_starterPromo, m_x2Promo or null

    DESCRIBE(StorePromoManager, MonoSingleton<StorePromoManager>, m_starterData, m_x2Data)
};

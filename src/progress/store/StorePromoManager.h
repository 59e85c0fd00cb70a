#pragma once
#include "common/localisation/Strings.h"
#include "core/systems/MonoSingleton.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StorePurchases.h"
#include "services/tuning/GameData.h"

namespace engine {
class Sprite;
}

// Runs at most one promotion: the starter pack in a new player's first hours, else the double star rings of a live
// event. It shows its dialog on the main menu now and then. One for the whole game; lives in the global scene.
class StorePromoManager : public MonoSingleton<StorePromoManager> {
public:
    ENUMERATION(StorePromotionRoots, Starter_pack, X2_rings)
    static constexpr std::string_view STORE_PROMO_BUNDLE_ID = "starter_bundle"; // its store entry

    struct PromoData {
        Ref<Sprite> m_icon;
        Strings m_titleId = Strings::NONE, m_descriptionId = Strings::NONE;
        std::string m_storeBundleId, m_dialogId = "s_dialog_generic_store_promo";

        DESCRIBE(PromoData, void, m_icon, m_titleId, m_descriptionId, m_storeBundleId, m_dialogId)
    };
    struct StorePromo {
        StorePromotionRoots m_promoID;
        const PromoData* m_promoData;
        int m_runsConstraint; // between two showings of its dialog
        DateTime m_endDate;   // of the double rings, in UTC
    };

    // None without one; it is not to be kept.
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

    PromoData m_starterData, m_x2Data; // authored

    int m_hoursToRunStarter = 0, m_starterInitalRunsConstraint = 0;
    std::optional<StorePromo> m_starterPromo, m_x2Promo;
    const StorePromo* m_activeStorePromo = nullptr; // one of the two

    DESCRIBE(StorePromoManager, MonoSingleton<StorePromoManager>, m_starterData, m_x2Data)
};

#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// The player's gems. A player who has too few can pay star rings for the missing gems. Raises "GemsUpdated" after every
// award and payment. Lives in the global scene.
class GemStorage : public MonoSingleton<GemStorage> {
public:
    using SpendCallback = std::function<void(bool success)>;
    static constexpr std::string_view GemTotalProperty = "GemTotalProperty";
    static constexpr int InitialGems = 0;

    // Parameters of the ConversionDialog, which sells the gems that a player lacks for a purchase.
    struct ConversionOffer {
        int gems = 0; // number of gems that the player lacks
        Callback<void(bool paid)> completion;
        std::string reason;
    };
    static constexpr std::string_view ConversionDialog = "ConversionPurchase";

    static int TotalCount() { return NotNull() ? Instance()->m_totalCount : 0; }
    static void ResetGems() { Instance()->m_totalCount = 0; }

    static void AwardGems(int amount, std::string_view reason, std::string_view storeID = {},
                          bool sendAnalytics = true);
    // Spends gems, then calls `callback`. If the player has too few gems, a dialog first offers the missing ones.
    static void SpendGems(int price, std::string_view reason, std::string_view storeID = {},
                          SpendCallback callback = {});
    // Ends the payment that waits for the ConversionDialog. If `success` is false, the player hasn't bought the missing
    // gems, and the payment is cancelled.
    void ConversionEnded(bool success);

protected:
    void OnCreate() override;

private:
    struct Spend {
        int price = 0;
        std::string reason, storeID;
        SpendCallback callback;
    };

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    int m_totalCount = InitialGems;
    // Payment that waits for the ConversionDialog. The next payment replaces it.
    Spend m_pending;

    DESCRIBE(GemStorage, MonoSingleton<GemStorage>)
};

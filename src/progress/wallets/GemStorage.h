#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// The wallet of gems. A player who is short of some is offered to buy them with star rings. It raises "GemsUpdated"
// after every award and spend. One for the whole game; lives in the global scene.
class GemStorage : public MonoSingleton<GemStorage> {
public:
    using SpendCallback = std::function<void(bool success)>;
    static constexpr std::string_view GemTotalProperty = "GemTotalProperty";
    static constexpr int InitialGems = 0;

    // What the dialog of that name is given.
    struct ConversionOffer {
        int gems = 0; // that are missing
        Callback<void(bool paid)> completion;
        std::string reason;
    };
    static constexpr std::string_view ConversionDialog = "ConversionPurchase";

    static int TotalCount() { return NotNull() ? Instance()->m_totalCount : 0; }
    static void ResetGems() { Instance()->m_totalCount = 0; }

    static void AwardGems(int amount, std::string_view reason, std::string_view storeID = {},
                          bool sendAnalytics = true);
    // The answer comes inside the call if the wallet holds enough. A new spend replaces one that still waits.
    static void SpendGems(int price, std::string_view reason, std::string_view storeID = {},
                          SpendCallback callback = {});
    // The dialog's answer: whether the missing gems were bought.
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
    Spend m_pending;

    DESCRIBE(GemStorage, MonoSingleton<GemStorage>)
};

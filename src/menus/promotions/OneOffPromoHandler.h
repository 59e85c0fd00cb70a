#pragma once
#include "core/systems/ISystem.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/MenuEnums.h"

class OneOffPromo;

// Offers the packaged gifts when the player comes to the main menu; the server may move their dates. A system of the
// application.
class OneOffPromoHandler : public PlainSystem {
public:
    static constexpr std::string_view DialogOneOffPromoIdentifier = "s_dialog_one_off_promo";
    static constexpr std::string_view BundleName = "common", AssetName = "OneOffPromoDataList";

    OneOffPromoHandler();
    ~OneOffPromoHandler() override;

    void TryToShowOneOffPromo();

private:
    void Initialise();
    void Shutdown();
    Routine LoadOneOffPromos();
    void UpdateOneOffPromos();

    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_MenuEnteringPage(MenuEnums page);

    std::vector<std::unique_ptr<OneOffPromo>> m_oneOffPromos;
    std::vector<GameData_OneOffPromo> m_serverDates; // they may come before the promotions
    Ref<Running> m_loadOneOffPromos;
};

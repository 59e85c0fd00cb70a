#pragma once
#include "core/systems/ISystem.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/MenuEnums.h"

class OneOffPromo;

// Offers one-off gifts when the player comes to the main menu. The gifts are defined in the content files; the server
// may change their dates.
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
    std::vector<GameData_OneOffPromo> m_serverDates; // kept, because they may arrive before m_oneOffPromos are loaded
    Ref<Running> m_loadOneOffPromos;
};

#pragma once
#include "services/adverts/AdTypes.h"

namespace Quovell::Advertisement {

// What a game tells its providers. It has nothing to do with the tuning, whose class has the same name.
class GameData : public Asset {
    DESCRIBE(GameData, Asset)
};

class BannerProviderGameData : public GameData {
public:
    virtual bool IsPlacedAtTheBottom(BannerType type) const = 0;
    virtual float TopSafeAreaPercentage() const = 0;
    virtual float BottomSafeAreaPercentage() const = 0;

    DESCRIBE(BannerProviderGameData, GameData)
};

// Finds game data by its class. Who needs none asks for the base class.
class GameDataProvider {
public:
    explicit GameDataProvider(std::vector<Ref<GameData>> gameData) : m_gameData(std::move(gameData)) {}

    static bool IsGameDataType(const Type& type) { return &type == &GameData::s_type; }
    // The first of that class; that there is none is logged.
    Ref<GameData> GetGameData(const Type& type) const;

private:
    std::vector<Ref<GameData>> m_gameData;
};

}

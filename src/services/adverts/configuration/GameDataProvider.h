#pragma once
#include "services/adverts/AdTypes.h"

namespace Quovell::Advertisement {

// Base class for values that the game gives to its advert providers, such as the position of banners. Not the same as
// ::GameData, which contains the server's settings.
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

// Gives each advert provider the values that it needs from the game, such as the position of banners.
class GameDataProvider {
public:
    explicit GameDataProvider(std::vector<Ref<GameData>> gameData) : m_gameData(std::move(gameData)) {}

    static bool IsGameDataType(const Type& type) { return &type == &GameData::s_type; }
    // Returns the first object of the class `type`, or logs an error and returns null. For the base class GameData,
    // always returns null.
    Ref<GameData> GetGameData(const Type& type) const;

private:
    std::vector<Ref<GameData>> m_gameData;
};

}

#pragma once
#include "core/Engine.h"

namespace Quovell::GameCenter {

// Leading is the side where a line of text begins: the left in English, the right in Arabic.
ENUMERATION(AccessPointLocation, TopLeading, TopTrailing, BottomLeading, BottomTrailing)

class GameCenterAccessPointPlugin {
public:
    enum class Measure { OriginX, OriginY, Width, Height };
    enum class Units { Layout, Screen };

    virtual ~GameCenterAccessPointPlugin() = default;
    virtual void Show() = 0;
    virtual void ShowAchievements() = 0;
    virtual bool IsPresentingGameCenter() = 0;
    virtual bool IsAccessPointAvailable() = 0;
    virtual void ShowAccessPoint(AccessPointLocation location, bool showHighlights) = 0;
    virtual void HideAccessPoint() = 0;
    virtual bool IsAccessPointShown() = 0;
    virtual float GetAccessPointFrame(Measure measure, Units units) = 0;
    virtual void SetAccessPointFocused(bool focused) = 0;
    virtual bool IsAccessPointFocused() = 0;
    virtual void SetShowHighlights(bool showHighlights) = 0;
};

// Used on platforms that can't show the button that opens Game Center (the "access point"). Every call fails.
class GameCenterAccessPointPluginUnsupported : public GameCenterAccessPointPlugin {
public:
    // Each call of a member function logs `reason` as an error, unless `isSilent` is true.
    GameCenterAccessPointPluginUnsupported(std::string reason, bool isSilent);

    void Show() override { Refuse(); }
    void ShowAchievements() override { Refuse(); }
    bool IsPresentingGameCenter() override { return Refuse(); }
    bool IsAccessPointAvailable() override { return Refuse(); }
    void ShowAccessPoint(AccessPointLocation, bool) override { Refuse(); }
    void HideAccessPoint() override { Refuse(); }
    bool IsAccessPointShown() override { return Refuse(); }
    float GetAccessPointFrame(Measure, Units) override;
    void SetAccessPointFocused(bool) override { Refuse(); }
    bool IsAccessPointFocused() override { return Refuse(); }
    void SetShowHighlights(bool) override { Refuse(); }

private:
    // Called by all functions that this platform doesn't support. Always returns false.
    bool Refuse() const;

    const std::string m_unsupportedReason;
    const bool m_warning; // if true, nothing is logged
};

// Controls the small button in a corner of the screen that opens Game Center. All functions fail unless SetPlugin has
// set an implementation.
class GameCenterAccessPoint {
    using enum GameCenterAccessPointPlugin::Measure;
    using Units = GameCenterAccessPointPlugin::Units;

public:
    static void SetPlugin(std::unique_ptr<GameCenterAccessPointPlugin> plugin);

    static void ShowGameCenter() { Plugin().Show(); }
    static void ShowAchievements() { Plugin().ShowAchievements(); }
    static bool IsPresentingGameCenter() { return Plugin().IsPresentingGameCenter(); }

    static bool IsAccessPointAvailable() { return Plugin().IsAccessPointAvailable(); }
    // Shows the button that opens Game Center. In Arabic, swaps leading and trailing, so that the button is on the same
    // side of the screen as in other languages.
    static void ShowAccessPoint(AccessPointLocation location, bool showHighlights);
    static void HideAccessPoint() { Plugin().HideAccessPoint(); }
    static bool IsAccessPointShown() { return Plugin().IsAccessPointShown(); }
    static void SetAccessPointFocused(bool focused) { Plugin().SetAccessPointFocused(focused); }
    static bool IsAccessPointFocused() { return Plugin().IsAccessPointFocused(); }
    static void SetShowHighlights(bool showHighlights) { Plugin().SetShowHighlights(showHighlights); }

    // Returns the horizontal position of the button that opens Game Center, or -1 if there is no such button.
    static float GetAccessPointOriginX() { return Plugin().GetAccessPointFrame(OriginX, Units::Layout); }
    static float GetAccessPointOriginY() { return Plugin().GetAccessPointFrame(OriginY, Units::Layout); }
    static float GetAccessPointSizeWidth() { return Plugin().GetAccessPointFrame(Width, Units::Layout); }
    static float GetAccessPointSizeHeight() { return Plugin().GetAccessPointFrame(Height, Units::Layout); }
    static float GetAccessPointOriginScreenCoordinateX() {
        return Plugin().GetAccessPointFrame(OriginX, Units::Screen);
    }
    static float GetAccessPointScreenCoordinateY() { return Plugin().GetAccessPointFrame(OriginY, Units::Screen); }
    static float GetAccessPointSizeScreenCoordinateWidth() {
        return Plugin().GetAccessPointFrame(Width, Units::Screen);
    }
    static float GetAccessPointSizeScreenCoordinateHeight() {
        return Plugin().GetAccessPointFrame(Height, Units::Screen);
    }

private:
    static GameCenterAccessPointPlugin& Plugin();

    std::unique_ptr<GameCenterAccessPointPlugin> m_plugin;
};

}

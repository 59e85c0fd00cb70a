#pragma once
#include "core/Engine.h"

namespace Quovell::GameCenter {

// Leading is the side at which a line of text begins.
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

// Logs its reason as an error when it is made and at every call, unless that is only a warning.
class GameCenterAccessPointPluginUnsupported : public GameCenterAccessPointPlugin {
public:
    GameCenterAccessPointPluginUnsupported(std::string reason, bool isWarning);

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
    bool Refuse() const; // false

    const std::string m_unsupportedReason;
    const bool m_warning;
};

// The small control in a corner of the screen that opens Game Center's own pages. This platform has none.
class GameCenterAccessPoint {
    using enum GameCenterAccessPointPlugin::Measure;
    using Units = GameCenterAccessPointPlugin::Units;

public:
    // For a platform that has one, before the first use.
    static void SetPlugin(std::unique_ptr<GameCenterAccessPointPlugin> plugin);

    static void ShowGameCenter() { Plugin().Show(); }
    static void ShowAchievements() { Plugin().ShowAchievements(); }
    static bool IsPresentingGameCenter() { return Plugin().IsPresentingGameCenter(); }

    static bool IsAccessPointAvailable() { return Plugin().IsAccessPointAvailable(); }
    // On a device that speaks Arabic, at the other side.
    static void ShowAccessPoint(AccessPointLocation location, bool showHighlights);
    static void HideAccessPoint() { Plugin().HideAccessPoint(); }
    static bool IsAccessPointShown() { return Plugin().IsAccessPointShown(); }
    static void SetAccessPointFocused(bool focused) { Plugin().SetAccessPointFocused(focused); }
    static bool IsAccessPointFocused() { return Plugin().IsAccessPointFocused(); }
    static void SetShowHighlights(bool showHighlights) { Plugin().SetShowHighlights(showHighlights); }

    // -1 without one.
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

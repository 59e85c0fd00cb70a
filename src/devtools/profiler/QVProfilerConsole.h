#pragma once
#include "devtools/profiler/QVProfilerDataManager.h"
#include "devtools/profiler/QVProfilerUtils.h"

namespace Quovell {

// The profiler on the screen: a movable window with the measured values, and a header with the controls. Visible while
// this component is enabled.
class QVProfilerConsole : public Component {
public:
    ENUMERATION(GUIValueColor, Cyan, Blue, Green, Yellow, Orange, Red, Magenta, White, Grey, Black, Count)
    ENUMERATION(GUIStates, None, Window, Groups, Settings) // tabs of the profiler; None: no tab is open
    FLAG_ENUMERATION(GUIGeneralStats, None = 0, CPUFramerate = 2, GPUFramerate = 4, AverageFPS = 8)
    static constexpr std::string_view ProfilerOverheadGroupName = "QVProfiler Overhead",
                                      StringBuildingMarkerName = "Strings building", UITimeMarkerName = "UI time";

    void OpenProfiler();
    void CloseProfiler() { SetEnabled(false); }
    void Action_ProfilerShow() { OpenProfiler(); }
    void Action_ProfilerHide() { CloseProfiler(); }

    // If `block` is true, the screen below the profiler ignores all touches.
    void BlockInput(bool block);
    Listeners<bool> OnProfilerBlockInputRequestEvent;

    const std::string& GeneralStats() const { return m_generalStatsString; }
    // Returns one text for each column of the profiler window.
    const std::array<std::string, 2>& StatsText() const { return m_statsText; }
    const Rect& Window() const { return m_rectWindow; }
    void LogSnapshot() const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    std::string ColourTag() const;
    void BuildGeneralStats();
    void BuildGroupsText();

    void Draw();
    void DrawHeader();
    void DrawWindowTab();
    void DrawPresets();
    void DrawGroupsTab();
    void DrawGroupRow(QVProfilerGroup& group);
    void DrawGroupDetails(const QVProfilerGroup& group);
    void DrawSettingsTab();
    void DrawStatsWindow();
    float Slider(std::string_view label, float value, float min, float max, float step) const;
    void SetPaused(bool paused);
    void HideHeader();

    Vector2 m_referenceResolution{480, 800};
    // Sizes and positions of the profiler window to choose from: width, height, x, y, as fractions of the screen. The
    // window always stays on the screen, so the position 1, 1 means the lower right corner. The first entry stands for
    // a custom size.
    std::vector<Vector4> m_statsWindowScalePresets{{0, 0, 0, 0}, {0.5f, 0.3f, 1, 1}, {1, 0.3f, 1, 1}};
    bool m_useCustomPreset = false;
    Vector4 m_customPresetRect;
    Ref<Object> m_raycastUIBlocker;
    int m_minFontSize = 12, m_maxFontSize = 30;
    Ref<GuiSkin> m_optionalGUISkin;

    Ref<QVProfilerDataManager> m_dataHandler;
    PerformanceCounter m_stringBuildingMarker{CounterCategory::Scripts, "QVProfilerConsole.OnUpdate",
                                              CounterUnit::Nanoseconds};
    PerformanceCounter m_uiTimeMarker{CounterCategory::Scripts, "QVProfilerConsole.Draw", CounterUnit::Nanoseconds};
    std::string m_generalStatsString;
    std::array<std::string, 2> m_statsText;
    int m_frameCount = 0; // number of the frame in which the displayed values were updated
    double m_nextBuild = 0;

    GUIStates m_currentGUIState = GUIStates::None;
    Ref<QVProfilerGroup> m_currentActiveProfilerGroup; // the group whose counters are listed
    GUIValueColor m_valuesColor = GUIValueColor::Orange;
    GUIGeneralStats m_generalStatsFlags{14};
    bool m_useTwoColumns = false, m_isPaused = false, m_displayStatsWindow = true, m_displayHeader = true;
    bool m_forceBlockInput = false, m_switchTitleToStats = false;
    float m_userScaleUI = 1;
    int m_currentLabelFontSize = 13, m_currentScalePresetIndex = 1;
    // DrawStatsWindow limits m_windowPosition to the screen, so the largest number means the lower right corner.
    Vector2 m_windowScale, m_windowPosition{largestFloat};
    Vector2 m_textScrollPosition;
    Rect m_rectWindow;
    QVProfilerUtils::SkinDefaults m_skinDefaultValues;

    DESCRIBE(QVProfilerConsole, Component, m_referenceResolution, m_statsWindowScalePresets, m_useCustomPreset,
             m_customPresetRect, m_raycastUIBlocker, m_minFontSize, m_maxFontSize, m_optionalGUISkin,
             Action_ProfilerShow, Action_ProfilerHide)
};

}

using Quovell::QVProfilerConsole;

/*
 * Shows performance figures on the screen and lets the user choose what is measured and how it
 * looks. OnUpdate turns the data manager's figures into strings at intervals, and Draw prints
 * those strings, so the window and the logged snapshot show the same moment. The widgets in the
 * Draw methods change the members directly, and later updates and drawings pick up the new values.
 * Enabling the component also enables the data manager and registers two counters that measure the
 * console's own cost; disabling it undoes both.
 */
#include "devtools/profiler/QVProfilerConsole.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/gui/Gui.h"

namespace Quovell {

REGISTER_TYPE(QVProfilerConsole);

namespace {

// Seconds of real time between two updates of the numbers that the profiler shows.
constexpr double buildInterval = 0.02;

// Returns the style for one button in a row of `buttons` equally wide buttons.
Gui::Style OneOf(int buttons) { return Gui::Skin().button.WithWidth(Gui::Share(buttons)); }
Gui::Style Across(float share = 1) { return Gui::Skin().label.WithWidth(Gui::Room() * share); }

}

void QVProfilerConsole::OnCreate() {
    m_dataHandler = GetObject().Get<QVProfilerDataManager>();
    if (m_useCustomPreset) {
        // The index is taken before push_back, so it is that of the new last entry: with the three
        // default presets, the custom one gets index 3.
        m_currentScalePresetIndex = int(m_statsWindowScalePresets.size());
        m_statsWindowScalePresets.push_back(m_customPresetRect);
    }
    // at() throws if the preset list is too short for the index, for example if it holds one entry
    // and the index is still 1.
    m_windowScale = m_statsWindowScalePresets.at(m_currentScalePresetIndex);
    Gui::Add(*this, Bind<&QVProfilerConsole::Draw>(this));
    SetEnabled(false);
    m_dataHandler->SetEnabled(false);
}

void QVProfilerConsole::OnEnable() {
    m_dataHandler->SetEnabled(true);
    // The pairs hold pointers, so that the manager gets the member counters themselves and not
    // copies. Tracking a marker that is tracked already throws, which is why OnDisable has to
    // remove both.
    for (const auto& [marker, name] :
         {std::pair(&m_stringBuildingMarker, StringBuildingMarkerName), {&m_uiTimeMarker, UITimeMarkerName}})
        m_dataHandler->StartTrackingProfilerMarker(*marker, QVProfilerCategory::Scripts, ProfilerOverheadGroupName,
                                                   name, QVProfilerUtils::SampleBufferSizeMax, /*activeByDefault=*/true,
                                                   QVProfilerSampleType::Average);
    // Comes after the loop, so that the start also reaches the overhead group that the loop may
    // have just added. It also ends a pause left over from the last time the profiler was open.
    SetPaused(false);
}

void QVProfilerConsole::OnDisable() {
    // The touches and the interface scale are given back before the check of m_dataHandler, so
    // this happens even when there is no data manager any more.
    BlockInput(false);
    Gui::SetScale({});
    if (!m_dataHandler) return;
    // Group, category and name have to match those in OnEnable, because the manager builds its key
    // from them.
    for (const std::string_view name : {StringBuildingMarkerName, UITimeMarkerName})
        m_dataHandler->StopTrackingProfilerMarker(QVProfilerCategory::Scripts, ProfilerOverheadGroupName, name);
    m_dataHandler->SetEnabled(false);
}

void QVProfilerConsole::OpenProfiler() {
    SetEnabled(true);
    // Shows the window even if it was hidden when the profiler was closed. If the header is
    // hidden, this window has the button that brings it back.
    m_displayStatsWindow = true;
}

void QVProfilerConsole::BlockInput(bool block) {
    // Draw calls this again and again while the console is enabled, so listeners must cope with
    // receiving the same value repeatedly.
    OnProfilerBlockInputRequestEvent(block);
    if (m_raycastUIBlocker) m_raycastUIBlocker->SetActive(block);
}

// Pausing stops the recording and makes OnUpdate return early, so the last strings stay on the
// screen. Passing false leaves the visibility of the groups as the user set it.
void QVProfilerConsole::SetPaused(bool paused) {
    m_isPaused = paused;
    if (paused) m_dataHandler->StopGroupProfiling(/*forceInvisible=*/false);
    else m_dataHandler->StartGroupProfiling(/*forceVisible=*/false);
}

// Hides the profiler's header, and opens the window with the measured values. Only this window has a button that shows
// the header again.
void QVProfilerConsole::HideHeader() {
    m_displayHeader = false;
    // Draw leaves out the stats window while a group is open. Without this line, hiding the header
    // could leave neither of the two on the screen, and so no button to bring the header back.
    m_currentActiveProfilerGroup = nullptr;
    m_displayStatsWindow = true;
}

void QVProfilerConsole::OnUpdate() {
    // The scale is the mean of the two ratios times the user's factor. With the default reference
    // of 480 x 800, a screen of 720 x 1600 gives (1.5 + 2) / 2 = 1.75.
    const Vector2 fitting = Screen::Size() / m_referenceResolution;
    // Don't change the scale during a touch, because a slider would move away from the finger that holds it.
    if (Input::Touches().empty()) Gui::SetScale(m_userScaleUI * (fitting.x + fitting.y) / 2);

    if (m_isPaused || Clock::UnscaledTime() < m_nextBuild) return;
    // Created after the early return, so only updates that really build the strings are timed.
    const PerformanceCounter::Timing timing(&m_stringBuildingMarker);
    m_nextBuild = Clock::UnscaledTime() + buildInterval;
    m_frameCount = Clock::Frame();
    BuildGeneralStats();
    BuildGroupsText();
}

// Returns just the opening tag. The caller has to append "</color>" after the coloured text.
std::string QVProfilerConsole::ColourTag() const { return fmt::format("<color={}>", NameOf(m_valuesColor)); }

// Builds one line such as "FPS:60 CPU:16.7ms GPU:NA", with tags around the values. The GPU part
// comes last, so the method can return early when it is switched off.
void QVProfilerConsole::BuildGeneralStats() {
    std::string& text = m_generalStatsString;
    text.clear();
    if (HasFlag(m_generalStatsFlags, GUIGeneralStats::AverageFPS))
        text += fmt::format("FPS:<b>{}{}</color></b> ", ColourTag(), m_dataHandler->AverageFPS());
    if (HasFlag(m_generalStatsFlags, GUIGeneralStats::CPUFramerate))
        text += fmt::format("CPU:<b>{}{:.1f}</color></b>ms ", ColourTag(), m_dataHandler->CPUMilliseconds());
    if (!HasFlag(m_generalStatsFlags, GUIGeneralStats::GPUFramerate)) return;
    const std::optional<double> gpu = m_dataHandler->GPUMilliseconds();
    text += gpu ? fmt::format("GPU:<b>{}{:.1f}</color></b>ms", ColourTag(), *gpu) : "GPU:<b><color=red>NA</color></b>";
}

void QVProfilerConsole::BuildGroupsText() {
    // Both columns are cleared, even when one is used, so that no old text stays in the second
    // after a switch to one column.
    for (std::string& text : m_statsText) text.clear();
    int shown = 0;
    for (const auto& group : m_dataHandler->GroupList()) {
        if (!group->IsVisible()) continue;
        // Hidden groups are skipped before the counter advances, so the visible ones alternate
        // without gaps: the first and third go to the left column, the second to the right. With
        // one column, all go to index 0.
        std::string& text = m_statsText[m_useTwoColumns ? shown++ % 2 : 0];
        text += fmt::format("{}<b>{}</b></color>\n", ColourTag(), group->Name);
        group->AppendToString(text, /*activeOnly=*/true);
        text += "---\n\n";
    }
}

// Logs the strings as they were last built, with their colour tags. m_frameCount belongs to that
// build, so during a pause the log names the frame whose figures are on the screen.
void QVProfilerConsole::LogSnapshot() const {
    QVOutput::LogFormat("QVProfiler snapshot - frame {}\n{}\n{}{}{}", m_frameCount, m_generalStatsString,
                        m_statsText[0], m_useTwoColumns ? "\n" : "", m_statsText[1]);
}

void QVProfilerConsole::Draw() {
    const PerformanceCounter::Timing timing(&m_uiTimeMarker);
    QVProfilerUtils::GUIBeginGlobalReskin(m_skinDefaultValues, m_currentLabelFontSize, m_optionalGUISkin);
    // Restores the skin however Draw is left, so that the profiler's font size and skin don't
    // spread to other users of Gui.
    const Finally restoreSkin([this] { QVProfilerUtils::GUIEndGlobalReskin(m_skinDefaultValues); });

    if (m_displayStatsWindow && !m_currentActiveProfilerGroup) DrawStatsWindow();
    if (m_displayHeader) DrawHeader();
    // The Close button in DrawHeader may have disabled the component a moment ago. Without the
    // check, this call could block the touches again after OnDisable has released them, and no
    // later Draw would undo it.
    if (Enabled()) BlockInput((m_displayHeader && m_currentGUIState != GUIStates::None) || m_forceBlockInput);
}

float QVProfilerConsole::Slider(std::string_view label, float value, float min, float max, float step) const {
    QVProfilerUtils::GUIBeginSliderWithButtonsReskin(Gui::SafeArea().height, Gui::SafeArea().width);
    const Finally restoreSkin([this] { QVProfilerUtils::GUIEndSliderWithButtonsReskin(m_skinDefaultValues); });
    // The result is computed before restoreSkin runs, so the slider is still drawn with its own
    // skin. The caller must store the returned value, or the slider has no effect.
    return QVProfilerUtils::GUILabelSliderWithButton(label, value, min, max, step, NameOf(m_valuesColor));
}

void QVProfilerConsole::DrawHeader() {
    const Rect safe = Gui::SafeArea();
    const Gui::Sheet header("Profiler", {safe.x, safe.y, safe.width, 0});
    {
        const Gui::SideBySide row;
        Gui::Label(m_switchTitleToStats ? m_generalStatsString : "<b>QV Profiler</b>", Across(0.7f));
        if (Gui::Button("Close", OneOf(1))) return CloseProfiler();
    }
    {
        const Gui::SideBySide row;
        const Gui::Style style = OneOf(3);
        for (const GUIStates tab : {GUIStates::Window, GUIStates::Groups, GUIStates::Settings}) {
            // A press on the tab that is already open switches `on` to false and so closes it. Any
            // change of tab also closes the opened group, which lets Draw show the stats window
            // again.
            if (bool on = m_currentGUIState == tab; Gui::ToggleButton(on, NameOf(tab), style)) {
                m_currentGUIState = on ? tab : GUIStates::None;
                m_currentActiveProfilerGroup = nullptr;
            }
        }
    }
    if (m_currentGUIState == GUIStates::None) return;
    Gui::Rule();
    if (m_currentGUIState == GUIStates::Window) DrawWindowTab();
    else if (m_currentGUIState == GUIStates::Groups) DrawGroupsTab();
    else DrawSettingsTab();
}

void QVProfilerConsole::DrawWindowTab() {
    {
        const Gui::SideBySide row;
        const Gui::Style style = OneOf(3);
        // The button yields true on a press, so ^= flips the flag then and leaves it alone
        // otherwise.
        m_displayStatsWindow ^= Gui::Button(m_displayStatsWindow ? "Hide" : "Show", style);
        if (Gui::Button(m_isPaused ? "Resume" : "Pause", style)) SetPaused(!m_isPaused);
        m_useTwoColumns ^= Gui::Button(m_useTwoColumns ? "Mode: []" : "Mode: [][]", style);
    }
    if (Gui::Button("Log Snapshot", OneOf(1))) LogSnapshot();
    DrawPresets();
    // The sliders are offered for entry 0, the custom size. The other presets keep their stored
    // values and can be changed only by removing and adding them.
    if (m_currentScalePresetIndex != 0) return;
    m_windowScale.x = Slider("Window Width", m_windowScale.x, 0.1f, 1, 0.1f);
    m_windowScale.y = Slider("Window Height", m_windowScale.y, 0.1f, 1, 0.1f);
}

// Steps through the presets, adds the current window as a new one, or removes the chosen one.
// Entry 0 can't be removed, because its button adds instead, so the list doesn't become empty
// here.
void QVProfilerConsole::DrawPresets() {
    std::vector<Vector4>& presets = m_statsWindowScalePresets;
    int& index = m_currentScalePresetIndex;
    const int before = index;
    const Vector2 room = Gui::SafeArea().Size();
    const Vector4 shown = presets[index];

    const Gui::SideBySide row;
    const std::string size = fmt::format("Window size: {}[{}]:({:.2g}, {:.2g}, {:.2g}, {:.2g})</color>", ColourTag(),
                                         index, shown.x, shown.y, shown.z, shown.w);
    // With three presets, presses lead from 1 to 2, then 0, then 1 again.
    if (Gui::Button(size, Gui::Skin().button.WithWidth(Gui::Room() * 0.68f))) index = (index + 1) % int(presets.size());
    if (Gui::Button(index == 0 ? "Add preset" : "Remove preset", OneOf(1))) {
        if (index == 0) presets.emplace_back(m_windowScale, m_windowPosition / room);
        else presets.erase(presets.begin() + index);
        // After adding, the new last entry is chosen: three presets become four, and the index
        // goes from 0 to 3. After removing entry 3, the index is 2, which still exists.
        index = index == 0 ? int(presets.size()) - 1 : index - 1;
    }
    // Entry 0 stands for whatever size the window has, so choosing it changes nothing. The check
    // for an unchanged index keeps a window that the user has moved from jumping back to its
    // preset in each drawing.
    if (index == 0 || index == before) return;
    m_windowScale = presets[index];
    // A stored position of 1, 1 lies beyond the last possible corner here; DrawStatsWindow moves
    // it back onto the screen.
    m_windowPosition = Vector2(presets[index].z, presets[index].w) * room;
}

void QVProfilerConsole::DrawGroupsTab() {
    // The local copy is needed because DrawGroupRow may clear m_currentActiveProfilerGroup, while
    // DrawGroupDetails still needs the group in the same drawing.
    if (const Ref<QVProfilerGroup> opened = m_currentActiveProfilerGroup) {
        DrawGroupRow(*opened);
        return DrawGroupDetails(*opened);
    }
    {
        using enum GUIGeneralStats;
        const Gui::SideBySide row;
        const Gui::Style style = OneOf(3);
        for (const auto& [flag, name] : {std::pair(AverageFPS, "FPS"), {CPUFramerate, "CPU"}, {GPUFramerate, "GPU"}})
            if (bool on = HasFlag(m_generalStatsFlags, flag); Gui::ToggleButton(on, name, style))
                m_generalStatsFlags = on ? m_generalStatsFlags | flag : m_generalStatsFlags & ~flag;
    }
    for (const auto& group : m_dataHandler->GroupList()) DrawGroupRow(*group);
}

void QVProfilerConsole::DrawGroupRow(QVProfilerGroup& group) {
    const Gui::SideBySide row;
    bool isVisible = group.IsVisible(), isOpen = m_currentActiveProfilerGroup == &group;
    if (Gui::Toggle(isVisible, fmt::format("<b>{}</b>", group.Name), Across(0.66f))) group.ToggleVisible(isVisible);
    if (isVisible) Gui::ToggleButton(isOpen, "More...", OneOf(1));
    // Hiding a group also closes it. The comparison in the second branch matters in the list of
    // groups: without it, the rows after a group that was just opened would close it again.
    if (isVisible && isOpen) m_currentActiveProfilerGroup = group;
    else if (m_currentActiveProfilerGroup == &group) m_currentActiveProfilerGroup = nullptr;
}

// Showing or hiding a counter here also starts or stops its recording, through
// QVProfilerDataReference::ToggleVisible.
void QVProfilerConsole::DrawGroupDetails(const QVProfilerGroup& group) {
    const Gui::Card card;
    const QVProfilerLayout::References references = QVProfilerUtils::GetAllProfilerData(group);
    {
        const Gui::SideBySide row;
        const Gui::Style style = OneOf(2);
        for (const bool visible : {true, false})
            if (Gui::Button(visible ? "Display All" : "Hide All", style))
                for (const auto& reference : references) reference->ToggleVisible(visible);
    }
    for (const auto& reference : references)
        if (bool on = reference->IsVisible(); Gui::Toggle(on, reference->StatName(), Across()))
            reference->ToggleVisible(on);
}

void QVProfilerConsole::DrawSettingsTab() {
    const std::string_view colour = NameOf(m_valuesColor);
    {
        const Gui::SideBySide row;
        Gui::ToggleButton(m_switchTitleToStats, "Switch title for stats", OneOf(2));
        if (Gui::Button("Hide Header", OneOf(1))) HideHeader();
    }
    {
        const Gui::SideBySide row;
        // Count is the number of colours, so the remainder leads from the last one back to the
        // first: Black is 9, and (9 + 1) % 10 = 0 is Cyan.
        if (Gui::Button(fmt::format("Values color: {}{}</color>", ColourTag(), colour), OneOf(2)))
            m_valuesColor = GUIValueColor((int(m_valuesColor) + 1) % int(GUIValueColor::Count));
        const std::string block =
            fmt::format("Force block inputs: {}<b>{}</b></color>", ColourTag(), m_forceBlockInput ? "On" : "Off");
        Gui::ToggleButton(m_forceBlockInput, block, OneOf(1));
    }
    // OnUpdate applies the new scale once no finger touches the screen.
    m_userScaleUI = Slider("Interface Scale", m_userScaleUI, 0.8f, 1.5f, 0.1f);
    // Draw has already set the skin for this pass, so a new font size shows from the next drawing
    // on.
    m_currentLabelFontSize = int(Slider("Font Size", m_currentLabelFontSize, m_minFontSize, m_maxFontSize, 1));
}

void QVProfilerConsole::DrawStatsWindow() {
    const Rect safe = Gui::SafeArea();
    const Vector2 size = safe.Size() * m_windowScale;
    // For a safe area of 480 x 800 and the preset 0.5, 0.3, the window measures 240 x 240 and its
    // offset is limited to 240, 560. The inner max keeps that limit from falling below 0 when the
    // window is larger than the area, since clamp needs an upper bound that isn't under the lower
    // one.
    const Vector2 corner = safe.Min() + glm::clamp(m_windowPosition, Vector2(0), glm::max(safe.Size() - size, 0.0f));
    m_rectWindow = Rect::FromMinMax(corner, corner + size);
    const Gui::Panel window("Profiler figures", m_generalStatsString, m_rectWindow);
    // Reads the position back because the panel can be moved. It also replaces the huge starting
    // value with a real offset, which DrawPresets can store as a fraction.
    m_windowPosition = m_rectWindow.Min() - safe.Min();

    if (!m_displayHeader) m_displayHeader = Gui::Button("Show header", OneOf(1));
    const Gui::Scrolled scrolled("figures", m_textScrollPosition);
    const Gui::SideBySide columns;
    Gui::Label(m_statsText[0], m_useTwoColumns ? Across(0.5f) : Gui::Skin().label);
    if (m_useTwoColumns) Gui::Label(m_statsText[1]);
}

}

/*
 * Draws the log window as an immediate-mode interface, in which one call both draws a control and
 * reports its input. Draw picks a view from the state of QVLogConsole: the settings, the details
 * of one message, or the paged list. Clicks write straight back to that state, so a choice in one
 * control can alter what the rest of the same pass draws. OnCreate must run before Draw, because
 * it fetches the console and its settings asset. Chosen font sizes and wrapping are kept in the
 * styles of the skin, not in fields of the window.
 */
#include "core/logging/console/QVLogConsoleWindow.h"
#include "core/gui/GUIScopes.h"
#include "core/logging/console/QVLogConsole.h"
#include "core/logging/console/QVLogConsoleScriptableObject.h"
#include "core/logging/console/QVLogHandler.h"
#include "engine/device/Device.h"

namespace Quovell {

REGISTER_TYPE(QVLogConsoleWindow);

namespace {

// DrawRow picks by position: the first two alternate between even and odd rows, the third marks
// the selected row. DrawGeneralSettings also uses the list to leave these styles alone.
constexpr std::string_view rowStyles[] = {"logmessage", "logmessagedarker", "logmessageselected"};
constexpr std::string_view previewText =
    "A line as long as this one shows how the list deals with texts that do not fit: either it cuts them off at the "
    "edge of the window, or it wraps them onto further lines.";

// Returns a reference into the current skin, so an assignment through it lasts beyond this pass.
// Callers that need a variant for one control copy the style first.
Gui::Style& StyleNamed(std::string_view name) { return Gui::Skin().Named(name); }
// Shorter texts pass unchanged. The result is a view, so the text must outlive it.
std::string_view Cut(std::string_view text) { return text.substr(0, QVLogConsoleWindow::MaxLabelTextLength); }
// Lets the scrolled areas reserve room for buttons that are drawn after them. Font size 16 gives
// 16 * 1.25 + 13 = 33, unless controlHeight is larger.
float ButtonHeight() { return std::max(Gui::controlHeight, Gui::Skin().button.fontSize * 1.25f + 13); }

// The toggle works on a copy of the type's bit, and the set is written only if the toggle returns
// true. Switching off Warning (4) in the full set 62 leaves 58.
bool ToggleIn(SupportedLogTypes& types, const LogType& type, const auto& toggle) {
    bool on = HasFlag(types, type.flag);
    if (!toggle(on)) return false;
    types = on ? types | type.flag : types & ~type.flag;
    return true;
}

// The label takes 40% of the room and the slider whatever the number leaves. Returns false and
// keeps the value if the slider reports no change.
bool WholeSlider(std::string_view label, int& value, int min, int max) {
    const Gui::SideBySide row;
    Gui::Label(label, Gui::Skin().label.WithWidth(Gui::Room() * 0.4f));
    Gui::Label(std::to_string(value), StyleNamed("sliderlabel"));
    float position = value;
    if (!Gui::Slider(position, min, max, Gui::Room())) return false;
    // The conversion drops the fraction: a position of 12.9 gives 12.
    value = int(position);
    return true;
}

// Draws one row of the list. If the style doesn't wrap lines, the row shows only the first line of the text, so its
// height need not be measured.
bool RowButton(std::string_view text, Gui::Style style, Ref<Sprite> icon, float width) {
    style.size = {width, style.wrap ? 0 : style.fontSize * 2};
    // Without a line break, find returns npos and substr keeps the whole text.
    return Gui::Button(style.wrap ? Cut(text) : Cut(text.substr(0, text.find('\n'))), style, icon);
}

}

void QVLogConsoleWindow::OnCreate() {
    m_console = GetObject().Get<QVLogConsole>();
    m_settings = m_console->m_settings;
    GuiSkin& skin = *m_settings->m_consoleSkin;
    // Remembers how much larger the header is than plain labels, before the user can change
    // either. DrawGeneralSettings adds this difference to each newly chosen size.
    m_headerFontDifference = skin.Named("headerlabel").fontSize - skin.label.fontSize;
    Gui::Add(*this, Bind<&QVLogConsoleWindow::Draw>(this));
}

void QVLogConsoleWindow::ScrollToEnd() { m_listScroll.y = Gui::end; }

void QVLogConsoleWindow::Draw() {
    // Comes before the console's state is read below, so that what it changes there already counts
    // in this pass.
    m_console->TakeUpImportantMessage();
    // Must live until the end of Draw, because Gui::Skin and StyleNamed refer to the current skin.
    const GUISkinScope skin(m_settings->m_consoleSkin);
    const Rect safe = Gui::SafeArea();
    const Gui::Sheet window("QV Log Console", Rect::FromMinMax(safe.Min() + WindowMargin, safe.Max() - WindowMargin));
    if (m_console->IsVisible()) DrawHeader();
    // The settings take precedence over the details, and the details over the list. Details also
    // appear while the console is hidden; the header is then missing, and DrawDetails offers the
    // way into the console.
    if (m_console->m_showsSettings) {
        const Gui::Scrolled scrolled("settings", m_settingsScroll);
        DrawGeneralSettings();
        DrawLogPanelSettings();
    } else if (m_console->Details()) {
        DrawDetails();
    } else if (m_console->IsVisible()) {
        DrawLogPanel();
    }
}

void QVLogConsoleWindow::DrawHeader() {
    const Gui::SideBySide row;
    Gui::Label("QV Log Console", StyleNamed("headerlabel"), m_settings->m_logConsoleIcon);
    Gui::FlexibleSpace();
    // The toggle changes m_showsSettings directly. Draw reads it right after the header, so the
    // view switches in the same pass.
    Gui::ToggleButton(m_console->m_showsSettings, "Settings", Gui::Skin().button, m_settings->m_settingIcon);
    if (Gui::Button("Hide", Gui::Skin().button, m_settings->m_hideConsoleIcon)) m_console->ConsoleHide();
}

void QVLogConsoleWindow::DrawLogPanel() {
    DrawTypeToggles();
    const bool hasPages = m_console->PageCount() > 1;
    // The toggles above may just have shortened the list, so the page is brought back into range
    // here. The inner max keeps the upper bound at 0 if there are no pages, since std::clamp needs
    // ordered bounds.
    m_console->m_currentPage = std::clamp(m_console->m_currentPage, 0, std::max(m_console->PageCount() - 1, 0));
    {
        // Leaves the height of the page bar and one gap free at the bottom, but only if a bar
        // follows.
        const Gui::Scrolled scrolled("lines", m_listScroll, {0, hasPages ? -ButtonHeight() - Gui::spacing : 0});
        const std::span lines = m_console->m_lines.Displayed();
        const int size = m_console->m_logPageElementCountLimit, first = m_console->m_currentPage * size;
        for (int i = first; i < std::min(first + size, int(lines.size())); ++i) DrawRow(lines[i], i);
    }
    if (hasPages) DrawPageBar();
}

void QVLogConsoleWindow::DrawTypeToggles() {
    constexpr int inARow = 3;
    ConsoleLogList& lines = m_console->m_lines;
    const float width = Gui::Share(inARow);
    std::optional<Gui::SideBySide> row;
    int shown = 0;
    const auto nextPlace = [&] {
        // Each third cell starts a new row; emplace ends the previous row before it opens the
        // next. With all five types, the Clear button is the sixth cell and completes the second
        // row.
        if (shown++ % inARow == 0) row.emplace();
    };
    for (const LogType& type : logTypes) {
        if (!HasFlag(m_console->m_logTypeToExtractFromHandler, type.flag)) continue;
        nextPlace();
        // The two buttons and the gap between them fill one cell: in a cell of 200 with a right
        // button of 40 and a gap of 4, the left one gets 156. Only `right` is a reference; `left`
        // is a copy with its own width.
        const Gui::Style &right = StyleNamed("rightbutton"),
                         left = StyleNamed("leftbutton").WithWidth(width - right.size.x - Gui::spacing);
        const auto toggle = [&](bool& on) {
            return Gui::ToggleButton(on, std::to_string(lines.Count(type.severity)), left,
                                     m_settings->Icon(type.severity));
        };
        // Works on a copy of the displayed set, so Display is called only after a change.
        if (SupportedLogTypes types = lines.DisplayedTypes(); ToggleIn(types, type, toggle)) lines.Display(types);
        Gui::Tooltip(type.name);
        if (Gui::Button({}, right, m_settings->m_clearIcon)) lines.Clear(type.flag);
    }
    nextPlace();
    if (Gui::Button("Clear", Gui::Skin().button.WithWidth(width), m_settings->m_clearIcon)) lines.Clear(AllLogTypes);
}

void QVLogConsoleWindow::DrawRow(const ConsoleLogList::Entry& entry, int index) {
    const QVLogMessage& message = entry->LogMessage;
    const int repetitions = entry->NumberOfTimesLogged;
    // The style is a copy, so the colour set below doesn't leak into the skin. An unselected row 7
    // gets style 7 % 2 = 1, the darker one.
    Gui::Style style = StyleNamed(rowStyles[entry == m_console->m_lines.Selected() ? 2 : index % 2]);
    style.colour = m_settings->TextColour(message.Type);

    std::optional<Gui::SideBySide> row;
    // Only entries with a count need a label beside the button. The button then gives up the
    // label's width and one gap: of a room of 500, a label of 80 and a gap of 4 leave 416.
    if (repetitions > 0) row.emplace();
    const float width = Gui::Room() - (row ? StyleNamed("excludedloglabel").size.x + Gui::spacing : 0);
    if (RowButton(message.Message, style, m_settings->Icon(message.Type), width)) {
        m_console->m_lines.Select(entry);
        m_console->m_detailMessage = entry;
        // Otherwise the new message would open at the position to which the previous one was
        // scrolled.
        m_detailScroll = {};
        m_console->ShowDetailsPanel();
    }
    if (row) Gui::Label(fmt::format("Ignored\n{}", repetitions), StyleNamed("excludedloglabel"));
}

// Starts the new page at its top. The number isn't checked here; DrawLogPanel clamps it in the
// next pass.
void QVLogConsoleWindow::TurnTo(int page) {
    m_console->m_currentPage = page;
    m_listScroll = {};
}

void QVLogConsoleWindow::DrawPageBar() {
    // At least 1, because the group size is a divisor below.
    const int inAGroup = std::max(m_settings->m_maxPageToDisplay, 1), pages = m_console->PageCount();
    // Rounds down to the start of the group. With 10 numbers per group and 37 pages, page 23 gives
    // first = 20 and end = 30, shown as 21 to 30. "<" then leads to the last page of the previous
    // group, ">" to the first of the next.
    const int first = m_console->m_currentPage / inAGroup * inAGroup, end = std::min(first + inAGroup, pages);
    const Gui::SideBySide row;
    // The share counts the four arrow buttons even when some are absent, so the buttons keep their
    // width from group to group.
    const Gui::Style style = Gui::Skin().button.WithWidth(Gui::Share(inAGroup + 4));
    if (first > 0 && Gui::Button("|<", style)) TurnTo(0);
    if (first > 0 && Gui::Button("<", style)) TurnTo(first - 1);
    for (int page = first; page < end; ++page)
        if (bool on = page == m_console->m_currentPage; Gui::ToggleButton(on, std::to_string(page + 1), style))
            TurnTo(page);
    if (end < pages && Gui::Button(">", style)) TurnTo(end);
    if (end < pages && Gui::Button(">|", style)) TurnTo(pages - 1);
}

void QVLogConsoleWindow::DrawExportButton(float width) {
    if (Gui::Button("Export log", Gui::Skin().button.WithWidth(width), m_settings->m_exportIcon))
        m_console->m_logHandler->LogExport();
}

void QVLogConsoleWindow::DrawDetails() {
    // The copy keeps referring to this entry even if a button below makes the console change
    // m_detailMessage.
    const ConsoleLogList::Entry entry = m_console->m_detailMessage;
    const QVLogMessage& message = entry->LogMessage;
    const bool isAlone = !m_console->IsVisible(), mayBeIgnored = entry->NumberOfTimesLogged == 0;
    {
        // Must match the rows drawn below: the export row and the last button are always there,
        // the other two depend on the flags. A message that can be ignored, shown while the
        // console is hidden, needs 4 rows.
        const int rowsOfButtons = 2 + isAlone + mayBeIgnored;
        const Gui::Scrolled scrolled("details", m_detailScroll, {0, -rowsOfButtons * (ButtonHeight() + Gui::spacing)});
        const Gui::Style& box = m_console->m_isDetailImportant ? StyleNamed("importantmessagewindow") : Gui::Skin().box;
        Gui::Box(LogType::Of(message.Type).name, box, m_settings->Icon(message.Type));
        Gui::Box(Cut(message.Message), box);
        if (message.HasStackTrace()) Gui::Box(Cut(message.StackTrace), StyleNamed("stacktracetextarea"));
    }
    {
        const Gui::SideBySide row;
        DrawExportButton(Gui::Share(2));
        if (Gui::Button("Copy to clipboard", Gui::Skin().button.WithWidth(Gui::Room())))
            Device::SetClipboard(message.Message + "\n" + message.StackTrace);
    }
    const Gui::Style wide = Gui::Skin().button.WithWidth(Gui::Room());
    // Returns to the top of the first page, as the old page and scroll position may no longer suit
    // the list.
    if (mayBeIgnored && Gui::Button("Ignore All Logs Of This Type", wide)) {
        m_console->m_lines.Ignore(entry);
        m_console->HideDetailsPanel();
        TurnTo(0);
    }
    if (isAlone && Gui::Button("Open in console", wide, m_settings->m_showConsoleIcon)) m_console->ConsoleShow();
    const std::size_t waiting = m_console->m_importantMessages.size();
    // Only the caption varies; the click calls HideDetailsPanel in each case. Waiting messages
    // decide first, then whether the console is hidden.
    const std::string onward = waiting > 0 ? fmt::format("<b>Next ({} important log remaining)</b>", waiting)
                               : isAlone   ? "Exit"
                                           : "Back";
    if (Gui::Button(onward, wide)) m_console->HideDetailsPanel();
}

void QVLogConsoleWindow::DrawGeneralSettings() {
    GuiSkin& skin = Gui::Skin();
    const Gui::Card card;
    Gui::Label("| General", StyleNamed("headerlabel"));
    if (int size = int(skin.label.fontSize);
        WholeSlider("Font size:", size, m_settings->m_fontSizeMin, m_settings->m_fontSizeMax)) {
        skin.label.fontSize = skin.button.fontSize = skin.box.fontSize = size;
        // The styles of the list rows are skipped, because DrawLogPanelSettings gives them a size
        // of their own.
        for (GuiSkin::NamedStyle& style : skin.customStyles)
            if (std::ranges::count(rowStyles, style.name) == 0) style.fontSize = size;
        // Must follow the loop, which sets the header to the plain size too. With a difference of
        // 6, size 18 gives a header of 24.
        StyleNamed("headerlabel").fontSize = size + m_headerFontDifference;
    }

    Gui::Label("Log to extract from logHandler:");
    // The toggles edit only this pending set. The console keeps its filter until the button is
    // pressed, and the button appears only while the two sets differ.
    SupportedLogTypes& wanted = m_temporaryLogTypeToExtractFromHandler;
    for (const LogType& type : logTypes)
        ToggleIn(wanted, type, [&](bool& on) {
            return Gui::Toggle(on, type.name, skin.label.WithWidth(Gui::Room()), m_settings->Icon(type.severity));
        });
    if (wanted != m_console->m_logTypeToExtractFromHandler) {
        if (Gui::Button("Apply filter", skin.button.WithWidth(Gui::Room()))) {
            m_console->m_logTypeToExtractFromHandler = wanted;
            m_console->m_lines.Clear(~wanted);
        }
        Gui::Tooltip(
            "Only active log types will be processed by the console. Apply will flush all logs for disabled types.");
    }
    DrawExportButton(Gui::Room());
}

void QVLogConsoleWindow::DrawLogPanelSettings() {
    const Gui::Card card;
    Gui::Label("| Log panel", StyleNamed("headerlabel"));
    // A page size of 0 would leave each page without rows, hence the lower bound of at least 1.
    WholeSlider("Elements per page:", m_console->m_logPageElementCountLimit,
                std::max(m_settings->m_logPageElementMinCount, 1), m_settings->m_logPageElementMaxCount);
    // The first row style stands for all three. The loop below writes its values to each of them,
    // so a row keeps its size and wrapping when it is selected.
    int size = int(StyleNamed("logmessage").fontSize);
    bool wraps = StyleNamed("logmessage").wrap;
    WholeSlider("Font size:", size, m_settings->m_fontSizeMin, m_settings->m_fontSizeMax);
    Gui::Toggle(wraps, "Word wrapping:", Gui::Skin().label.WithWidth(Gui::Room()));
    for (const std::string_view name : rowStyles) {
        StyleNamed(name).fontSize = size;
        StyleNamed(name).wrap = wraps;
    }
    const Gui::Card preview(Gui::Palette::ground);
    Gui::Label("Preview");
    // Drawn after the styles are updated, so the preview shows a change at once. Its click is
    // ignored.
    RowButton(previewText, StyleNamed("logmessage"), m_settings->m_infoIcon, Gui::Room());
}

}

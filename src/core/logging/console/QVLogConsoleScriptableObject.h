#pragma once
#include "core/logging/console/QVLogMessage.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/gui/GuiSkin.h"

namespace Quovell {

// The look and the initial settings of the log window.
class QVLogConsoleScriptableObject : public Asset {
public:
    Colour TextColour(Severity severity) const;
    Ref<Sprite> Icon(Severity severity) const;

    // Needs the styles headerlabel, logmessage, logmessagedarker, logmessageselected, leftbutton, rightbutton,
    // stacktracetextarea, importantmessagewindow, sliderlabel and excludedloglabel.
    Ref<GuiSkin> m_consoleSkin;
    SupportedLogTypes m_importantLogTypesToDisplay{}; // a message of these types opens the log window
    bool m_showDetailedViewOnImportantLogType = false;
    SupportedLogTypes m_defaultLogTypesToDisplay{};
    int m_maxPageToDisplay = 10; // maximum number of page numbers in the page bar
    bool m_alwaysOpenOnMostRecentPage = false;
    int m_logPageElementCountDefaultLimit = 100, m_logPageElementMinCount = 10, m_logPageElementMaxCount = 100;
    int m_fontSizeMin = 10, m_fontSizeMax = 30;
    Colour m_errorTextColour = Colours::white, m_warningTextColour = Colours::white, m_infoTextColour = Colours::white,
           m_assertTextColour = Colours::white, m_exceptionTextColour = Colours::white;
    Ref<Sprite> m_logConsoleIcon, m_infoIcon, m_warningIcon, m_errorIcon, m_assertIcon, m_exceptionIcon, m_clearIcon,
        m_settingIcon, m_exportIcon, m_showConsoleIcon, m_hideConsoleIcon;

    DESCRIBE(QVLogConsoleScriptableObject, Asset, m_consoleSkin, m_importantLogTypesToDisplay,
             m_showDetailedViewOnImportantLogType, m_defaultLogTypesToDisplay, m_maxPageToDisplay,
             m_alwaysOpenOnMostRecentPage, m_logPageElementCountDefaultLimit, m_logPageElementMinCount,
             m_logPageElementMaxCount, m_fontSizeMin, m_fontSizeMax, m_errorTextColour, m_warningTextColour,
             m_infoTextColour, m_assertTextColour, m_exceptionTextColour, m_logConsoleIcon, m_infoIcon, m_warningIcon,
             m_errorIcon, m_assertIcon, m_exceptionIcon, m_clearIcon, m_settingIcon, m_exportIcon, m_showConsoleIcon,
             m_hideConsoleIcon)
};

}

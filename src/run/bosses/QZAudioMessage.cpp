#include "run/bosses/QZAudioMessage.h"
#include "common/localisation/StringTable.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Text.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(QZMessageControl);

namespace {

constexpr float lingerSeconds = 0.5f;

// Subtitle of a boss's voice clip
constexpr struct Line {
    std::string_view clip;
    Strings text;
} audioDict[] = {
    {"Intro", "SUBTITLE_INTRO"_text},
    {"Phase1-2", "SUBTITLE_MINES"_text},
    {"Phase2-3", "SUBTITLE_FLY_OFF"_text},
    {"Quicktime Boss Strike", "SUBTITLE_STRIKE"_text},
    {"Quicktime_lose", "SUBTITLE_ESCAPE"_text},
    {"Quicktime_win", "SUBTITLE_DEFEATED"_text},
    {"SFX_Annoyed", "SUBTITLE_ANNOYED"_text},
    {"SFX_PlayerWin", "SUBTITLE_REVENGE"_text},
    {"SFX_Taunt", "SUBTITLE_GLOAT"_text},
    {"FX_Taunt_Lucky", "SUBTITLE_LUCKY"_text},
    {"SFX_Try_Harder", "SUBTITLE_TRY_HARDER"_text},
    {"Anniversary_Intro", "SUBTITLE_ANNIVERSARY_INTRO"_text},
    {"Anniversary_Win", "SUBTITLE_ANNIVERSARY_WIN"_text},
};

}

void QZAudioMessage::ShowMessage(std::string_view clipName, float playTime) {
    const Line* line = std::ranges::find(audioDict, clipName, &Line::clip);
    if (line == std::end(audioDict) || DialogStack::IsNull()) return;
    Ref<QZMessageControl>& control = Shared<QZAudioMessage>().m_control;
    if (!control)
        control = CopyOf(*Resources::Load<QZMessageControl>("qz_dialog_message"), DialogStack::Instance()->GetObject());
    control->Show(StringTable::GetString(line->text), playTime);
}

void QZMessageControl::SetTextDesc(std::string_view text) { m_textDesc->SetText(text); }

void QZMessageControl::Show(std::string_view text, float playTime) {
    SetTextDesc(text);
    GetObject().SetActive(true);
    StopRoutine(m_hiding);
    m_hiding = StartRoutine(CallAfter(Seconds(playTime + lingerSeconds), [this] { GetObject().SetActive(false); }));
}

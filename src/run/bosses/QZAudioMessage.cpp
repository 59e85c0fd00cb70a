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
    bool IsSaidBy(std::string_view clip) const { return clip == name || (!ending.empty() && clip.ends_with(ending)); }

    // A sound gets this subtitle if its full name is `name`, or if its name ends with `ending`.
    std::string_view name, ending;
    Strings text;
} audioDict[] = {
    {"Intro", {}, "SUBTITLE_INTRO"_text},
    {"Phase1-2", "_taunt", "SUBTITLE_MINES"_text},
    {"Phase2-3", "_grumble", "SUBTITLE_FLY_OFF"_text},
    {"Quicktime Boss Strike", "_ouch_again", "SUBTITLE_STRIKE"_text},
    {"Quicktime_lose", "_laugh", "SUBTITLE_ESCAPE"_text},
    {"Quicktime_win", "_wail", "SUBTITLE_DEFEATED"_text},
    {"SFX_Annoyed", "_gasp", "SUBTITLE_ANNOYED"_text},
    {"SFX_PlayerWin", "_howl", "SUBTITLE_REVENGE"_text},
    {"SFX_Taunt", "_gloat", "SUBTITLE_GLOAT"_text},
    {"FX_Taunt_Lucky", {}, "SUBTITLE_LUCKY"_text},
    {"SFX_Try_Harder", "_farewell", "SUBTITLE_TRY_HARDER"_text},
    {"Anniversary_Intro", {}, "SUBTITLE_ANNIVERSARY_INTRO"_text},
    {"Anniversary_Win", {}, "SUBTITLE_ANNIVERSARY_WIN"_text},
};

}

void QZAudioMessage::ShowMessage(std::string_view clipName, float playTime) {
    const Line* line = std::ranges::find_if(audioDict, [&](const Line& it) { return it.IsSaidBy(clipName); });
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

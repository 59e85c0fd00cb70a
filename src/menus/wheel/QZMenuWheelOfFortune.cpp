#include "menus/wheel/QZMenuWheelOfFortune.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Text.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(QZMenuWheelOfFortune);

void QZMenuWheelOfFortune::SetCurCount() {
    Preferences::SetInt(CurCountTag, ++m_curCount);
    if (const Result<> saved = Preferences::Save(); !saved) QVOutput::LogWarning(saved.error());
    SetShowCurCount();
}

void QZMenuWheelOfFortune::SetShowCurCount() {
    m_wheelCountText->SetText(fmt::format("{}/{}", m_maxCount - m_curCount, m_maxCount));
    m_wheelCountTextObj->SetActive(false);
}

void QZMenuWheelOfFortune::QZShowProPage() { DialogStack::ShowDialog("s_dialog_probability"); }

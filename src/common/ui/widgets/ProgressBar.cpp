/*
 * Shows an amount out of a total by setting the fill of a mask, then placing the optional marker
 * and writing the optional text.
 */
#include "common/ui/widgets/ProgressBar.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include <cmath>

REGISTER_TYPE(ProgressBar);
DOWNLOADABLE(ProgressBar);

void ProgressBar::SetValues(float progressAmount, float totalAmount) {
    m_progressAmount = progressAmount;
    m_totalAmount = totalAmount;
    const float ratio = progressAmount / totalAmount;
    // A total of 0 makes the ratio infinite or NaN, so 5/0 gives an empty bar, not a full one.
    const float fill = std::isfinite(ratio) ? Clamp01(ratio) : 0;

    m_fillMask->SetFill(fill);
    if (m_barEndCap) UpdateBarEndCap(fill);
    if (m_progressText) m_progressText->SetText(ProgressText());
}

std::string ProgressBar::ProgressText() const {
    return LanguageUtils::FormatNumber(m_progressAmount) + "/" + LanguageUtils::FormatNumber(m_totalAmount);
}

void ProgressBar::UpdateBarEndCap(float fill) {
    const Rect& bar = m_fillMask->GetRectangle().GetRect();
    m_barEndCap->SetPosition(m_fillMask->GetObject().ToWorld({bar.x + bar.width * fill, bar.Centre().y, 0}));
    // Hidden when the bar is empty or full.
    m_barEndCap->SetActive(fill > 0 && fill < 1);
}

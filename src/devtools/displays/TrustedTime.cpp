#include "devtools/displays/TrustedTime.h"
#include "common/time/TimeValidation.h"

REGISTER_TYPE(TrustedTime);

void TrustedTime::OnUpdate() {
    const bool isTrusted = TimeValidation::TrustedTime();
    m_trustedTime = isTrusted ? "Trusted Time: TRUE" : "Trusted Time: FALSE";
    m_textColor = isTrusted ? Colours::green : Colours::red;
}

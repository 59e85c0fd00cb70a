#include "menus/missions/MissionCardBase.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(MissionCardBase);

void MissionCardBase::UpdateContent() {
    if (!m_mission) return;
    m_icon->SetSprite(m_mission->GetIcon());
    m_progressBar->SetFill(m_mission->GetProgress());
    m_progressText->SetText(m_mission->GetProgressDisplay());
}

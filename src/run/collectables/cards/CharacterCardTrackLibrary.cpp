#include "run/collectables/cards/CharacterCardTrackLibrary.h"
#include "progress/characters/cards/CharacterCardSystem.h"

REGISTER_TYPE(CharacterCardTrackLibrary);

void CharacterCardTrackLibrary::OnCreate() { CharacterCardSystem::Instance().InitialiseTrackCardPrefabs(m_trackCards); }

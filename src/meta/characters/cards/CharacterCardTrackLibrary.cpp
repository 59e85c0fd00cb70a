#include "meta/characters/cards/CharacterCardTrackLibrary.h"
#include "meta/characters/CharacterCardSystem.h"

REGISTER_TYPE(CharacterCardTrackLibrary);

void CharacterCardTrackLibrary::OnCreate() { CharacterCardSystem::Instance().InitialiseTrackCardPrefabs(m_trackCards); }

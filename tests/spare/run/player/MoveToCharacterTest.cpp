#include "spare/run/player/MoveToCharacter.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharactersTest.h"

using MoveToCharacterTest = CharactersTest;

TEST_F(MoveToCharacterTest, WhatBelongsToTheHeroMovesBelowHim) {
    Object& cape = Object::Make("Cape");
    cape.Add<MoveToCharacter>();
    RunFrames(2);
    EXPECT_EQ(cape.Parent()->Tag(), CharacterContentManager::LOADED_CHARACTER_TAG);
    EXPECT_FALSE(cape.Find<MoveToCharacter>());
}

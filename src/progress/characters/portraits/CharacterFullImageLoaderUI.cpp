#include "progress/characters/portraits/CharacterFullImageLoaderUI.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(CharacterFullImageLoaderUI);

void CharacterFullImageLoaderUI::OnEnable() { m_image->SetSprite(m_characterFullImageLoader.LoadSprite(m_character)); }

#pragma once

#include "core/Engine.h"
#include <string>
#include <vector>

namespace engine {
class Rectangle;
class Sprite;
}
class ToastUI;

ENUMERATION(ToastType, Mission, Animal, Card, Count)

// A notification on the main menu, for example about a completed mission. When it disappears, its pictures fly to the
// menu button TargetRect.
struct Toast {
    ToastType type = ToastType::Mission;
    Ref<ToastUI> view;
    Ref<Rectangle> TargetRect;
    Ref<Sprite> MainSprite;
    std::vector<Ref<Sprite>> Sprites;
    std::string LocalisationId;
};

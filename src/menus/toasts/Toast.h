#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"

namespace engine {
class Rectangle;
class Sprite;
}
class ToastUI;

ENUMERATION(ToastType, Mission, Animal, Card, Count)

// One piece of news for the main menu, and the button to which its pictures fly.
struct Toast {
    ToastType type = ToastType::Mission;
    Ref<ToastUI> view;
    Ref<Rectangle> TargetRect;
    Ref<Sprite> MainSprite;
    std::vector<Ref<Sprite>> Sprites;
    std::string LocalisationId;
};

#pragma once
#include "engine/graphics/assets/Picture.h"
#include "engine/scene/Object.h"
#include <functional>

// A display of a fifth of the real size, which gives the same canvas units.
struct Display {
    const char* name;
    int width, height;
    float notch = 0, banner = 0;
};
inline constexpr Display displays[] = {{"phone", 216, 384},
                                       {"tall phone", 216, 480},
                                       {"tall phone with notch and banner", 216, 480, 20, 30},
                                       {"tablet", 306, 408},
                                       {"landscape", 384, 216}};

void SwitchTo(const Display& display);
constexpr int framesToSettle = 6; // after SwitchTo(), until all elements have their final sizes

// Lists what a player could not read or tap in an object and its children, as the screen shows them now.
std::vector<std::string> FaultsIn(const Object& shown, const Display& display,
                                  const std::function<Picture()>& takePicture);

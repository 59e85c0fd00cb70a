#pragma once
#include <string>
#include <string_view>

namespace SceneIdentifiers {

inline constexpr std::string_view BOOT = "s_boot", GLOBAL = "s_global", GAME = "s_game", GUI = "s_gui";
inline constexpr std::string_view WATER = "s_water", WATER_SIMPLE = "s_water_simple", WATER_HIGHEND = "s_water_highend";
inline constexpr std::string_view SCENERY = "s_scenery", SKYDOME = "s_skydome";
inline constexpr std::string_view CHARACTER_EVENT = "s_character_event", MENU_2D_BACKGROUND = "s_2d_menu_background";

// Returns the name under which FeatureSupport lists the scene.
inline std::string GetFeatureID(std::string_view scene) { return std::string(scene) + " Scene"; }

}

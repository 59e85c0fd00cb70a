#pragma once
#include "core/QVCRC32.h"
#include "engine/base/Enumeration.h"

// The ids of the menu pages. Each is the hash of its own name. The server's messages contain these numbers.
constexpr int MenuPageId(std::string_view name) { return QVCRC32::GenerateInt(name, QVCRC32::Case::Lower); }
#define MENU_PAGE(name) name = MenuPageId(#name)

// clang-format off: one line for each member
ENUMERATION(MenuEnums, none = 0,
    MENU_PAGE(menu_animal_screen),
    MENU_PAGE(menu_boosters),
    MENU_PAGE(menu_builder),
    MENU_PAGE(menu_character_screen),
    MENU_PAGE(menu_count_down),
    MENU_PAGE(menu_credits),
    MENU_PAGE(menu_daily_challenge),
    MENU_PAGE(menu_daily_rewards),
    MENU_PAGE(menu_debug),
    MENU_PAGE(menu_email_registration),
    MENU_PAGE(menu_empty),
    MENU_PAGE(menu_game_over),
    MENU_PAGE(menu_leaderboard),
    MENU_PAGE(menu_locked_zone),
    MENU_PAGE(menu_main),
    MENU_PAGE(menu_main_menu_interstitial),
    MENU_PAGE(menu_newsfeed),
    MENU_PAGE(menu_options),
    MENU_PAGE(menu_pause),
    MENU_PAGE(menu_reveal_zone),
    MENU_PAGE(menu_revive_continue),
    MENU_PAGE(menu_rewards),
    MENU_PAGE(menu_run_summary),
    MENU_PAGE(menu_stats),
    MENU_PAGE(menu_store_rings))
// clang-format on

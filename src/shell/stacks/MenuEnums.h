#pragma once
#include "engine/base/Enumeration.h"

// The ids of the menu pages. Each is the QVCRC32 of its own name, and the server's messages use these numbers.
// clang-format off: one line for each member
ENUMERATION(MenuEnums, none = 0,
    menu_animal_screen = 1015090821,
    menu_boosters = 1613290664,
    menu_builder = -1593619192,
    menu_character_screen = -1076976733,
    menu_count_down = -1398791429,
    menu_credits = 909325119,
    menu_daily_challenge = -1779940976,
    menu_daily_rewards = 1879008682,
    menu_debug = 49716031,
    menu_email_registration = 23437405,
    menu_empty = 110420316,
    menu_game_over = -1185523778,
    menu_leaderboard = -1892830240,
    menu_locked_zone = 533619678,
    menu_main = -2003254571,
    menu_main_menu_interstitial = -130738348,
    menu_newsfeed = 3311642,
    menu_options = -1492051770,
    menu_pause = -1177989515,
    menu_reveal_zone = 531476392,
    menu_revive_continue = -418676464,
    menu_rewards = -1643709322,
    menu_run_summary = 21624816,
    menu_stats = 957659954,
    menu_store_rings = 1239052381)
// clang-format on

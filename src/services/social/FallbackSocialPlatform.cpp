#include "services/social/FallbackSocialPlatform.h"

#include "menus/scores/Dialog_Achievements.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

void FallbackSocialPlatform::ShowAchievementsUI() { DialogStack::ShowDialog(Dialog_Achievements::DialogID); }

void FallbackSocialPlatform::ShowLeaderboardUI() { MenuStack::MoveToPage(MenuEnums::menu_leaderboard); }

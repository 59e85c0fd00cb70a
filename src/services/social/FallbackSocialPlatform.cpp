#include "services/social/FallbackSocialPlatform.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

void FallbackSocialPlatform::ShowAchievementsUI() { DialogStack::ShowDialog("Achievements Dialog"); }

void FallbackSocialPlatform::ShowLeaderboardUI() { MenuStack::MoveToPage(MenuEnums::menu_leaderboard); }

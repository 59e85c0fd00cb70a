#include "online/social/FallbackSocialPlatform.h"

#include "app/stacks/DialogStack.h"
#include "app/stacks/MenuStack.h"
#include "online/social/screens/Dialog_Achievements.h"

void FallbackSocialPlatform::ShowAchievementsUI() { DialogStack::ShowDialog(Dialog_Achievements::DialogID); }

void FallbackSocialPlatform::ShowLeaderboardUI() { MenuStack::MoveToPage(MenuEnums::menu_leaderboard); }

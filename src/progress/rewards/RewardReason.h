#pragma once
#include "engine/base/Enumeration.h"

ENUMERATION(RewardReason, None, BeatHighScore, Ran5000Meters, PostedToSocial, AllAchievements, FacebookLogin,
            FacebookLike, TwitterFollow, RateMe, FinalDay, DailyCollectibleComplete, WebPurchase, NoctenUnlocked,
            WatchVideo, TutorialComplete, GoogleSpecialEvent, SkivoSpecialEvent, WheelOfFortuneNormalPrize,
            GooglePlayLogin, TournamentWinner, DailyReward, Event_Unlock, MissionsSetComplete, MapActivity,
            DoubleDailyReward, DoubleDailyRewardConfirmation, OfferWallReward, XpLevelUp, UpgradedBuilderZone,
            CompletedBuilderZone, FtueFirstBuild, CohortRewardSystem, OneOffPromo, EmailRegistrationReward,
            CardsRewarded)
// DoubleReward: the player can watch a video to double the reward. DoubleRewardConfirmation: the player has watched the
// video, and the dialog shows the doubled reward.
ENUMERATION(RewardDialogType, SimpleReward, DoubleReward, DoubleRewardConfirmation, CardsReward)

#pragma once
#include "engine/base/Enumeration.h"

// Why the player gets a reward, and how it is announced.
ENUMERATION(RewardReason, None, BeatHighScore, Ran5000Meters, PostedToSocial, AllAchievements, FacebookLogin,
            FacebookLike, TwitterFollow, RateMe, FinalDay, DailyCollectibleComplete, WebPurchase, NoctenUnlocked,
            WatchVideo, TutorialComplete, GoogleSpecialEvent, SkivoSpecialEvent, WheelOfFortuneNormalPrize,
            GooglePlayLogin, TournamentWinner, DailyReward, Event_Unlock, MissionsSetComplete, MapActivity,
            DoubleDailyReward, DoubleDailyRewardConfirmation, OfferWallReward, XpLevelUp, UpgradedBuilderZone,
            CompletedBuilderZone, FtueFirstBuild, CohortRewardSystem, OneOffPromo, EmailRegistrationReward,
            CardsRewarded, SpareCards)
ENUMERATION(RewardDialogType, SimpleReward, DoubleReward, DoubleRewardConfirmation, CardsReward)

// The short sounds. Each is a ".wav" of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(SoundEffectId, int32_t, None, Car_Big, Car_Small, ShouJiJinBi, Stop, Brock, QiDong, ZhuangJi, Jump, Change, Minor,
            Beam, Upgrade, MissionUnlock, Doors, Enter, SiteUnlock, KeLpACollide, Jump_KeLpA, RankUp, DovrinCollide, Jump_Dovrin,
            Click, Landing, Bling, Open, RewardShown, RewardCollected, ChuangRu, ChuangChu, ShouJiDaoJu, FastLanding,
            SpecialJumpB, SpecialJumpL, WheelGet, TokenCollect, DoubleCoin, HuMuJing, TanHuang, CiLi, Fly, One, Two, Three,
            OpenDoor, Jump_Wumbel, Jump_Brova, SpecialJumpS, Jump_Tamsk, JumpLaunch, JumpLand, Air, Completed, Fail, Cage, Press,
            Mushroom, BrovinCollider, TamskCollider, WumbelCollider)

}  // namespace game

// The places of a rig's table of clips.
#pragma once

#include "engine/core/Enum.h"

namespace game {

// Numbers the rigs and the clips that each rig's table holds. Both enums count by position from 0,
// so a clip put in the middle moves all later places, and tables in the old order would then play
// the wrong clips. CharacterAnimation::COUNT is 54, the number of places with None included;
// Vehicle_Scooter_Turn_R is the last at 53. Each clip for the left stands directly before its twin
// for the right, such as Side_Collision_L at 12 and Side_Collision_R at 13. Numbered phases stand
// in rising order. Both types are uint8_t, which leaves room for 256 values.
ENGINE_ENUM(CharacterRigType, uint8_t, Rorado, Human, Human2, COUNT)

ENGINE_ENUM(CharacterAnimation, uint8_t, None, Run_Loop, Jump_Phase_1, Jump_Phase_2, Jump_Phase_3, Hi_Jump_Phase_1,
            Hi_Jump_Phase_2, Hi_Jump_Phase_3, Change_Lane_L, Change_Lane_R, Change_Lane_Air_L, Change_Lane_Air_R,
            Side_Collision_L, Side_Collision_R, Death_Phase_1_Spin, Death_Phase_2_Stun_Loop, Death_Phase_3_B_To_Game,
            Death_Phase_3_End, Slide, Hit, MM_Idle_Loop, MM_Fidget, MM_Move_To_Position, MM_Prepare_Loop, Quick_Land, Quick_Roll,
            SHL_Part_1_Phase_1_Into_Cannon, SHL_Part_1_Phase_2_In_the_Cannon, SHL_Part_2_Phase_1_Fly_to_Camera,
            SHL_Part_2_Phase_2_Drop_to_World_Pivot, SHL_Part_2_Phase_3_Fly_Loop, SHL_Part_2_Phase_3_Lane_Change_L,
            SHL_Part_2_Phase_3_Lane_Change_R, SHL_Part_3_Phase_1_Landing, SHL_Part_3_Phase_2_Landing, Wall_Run_L, Wall_Run_R,
            Comp_Mission_General_Phase_1, Comp_Mission_General_Phase_2_Dance_Loop, Comp_Mission_Item_Phase_1,
            Comp_Mission_Item_Phase_2_Loop, Comp_Mission_Item_Phase_2_Drink_Loop, Comp_Mission_Idea_Phase_1,
            Comp_Mission_Idea_Phase_2_Loop, Mission_1_Phase_1, Mission_1_Phase_2_Hang_Loop, Mission_1_Phase_3_Fall,
            Vehicle_Scooter_Drive, Vehicle_Scooter_Kick, Vehicle_Scooter_Jump_Phase_1, Vehicle_Scooter_Jump_Phase_2,
            Vehicle_Scooter_Jump_Phase_3, Vehicle_Scooter_Turn_L, Vehicle_Scooter_Turn_R, COUNT)

}  // namespace game

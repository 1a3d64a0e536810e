// What can stand on a lane. The names are folders of templates.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(
    LaneObjectType, int16_t, None, Collectable_Coin, Collectable_PowerUp, Collectable_DoubleCoins, Collectable_Magnet,
    Collectable_Pogostick, Collectable_FirstPerson, Collectable_SuperHero, Collectable_Coin10x, Collectable_Reserved_2,
    Collectable_PowerIcon, Collectable_MissionTargetSpecific, Obstacle_H1, Obstacle_H1g, Obstacle_H1W2, Obstacle_H1W2g,
    Obstacle_H1W3, Obstacle_H1W3g, Obstacle_UnUsed_1, Obstacle_H2, Obstacle_H2W2, Obstacle_H2g, Obstacle_H2W3, Obstacle_H2W2g,
    Obstacle_H2W3g, Obstacle_H3, Obstacle_H3g, Obstacle_H3W2, Obstacle_H3W2g, Obstacle_LH1, Obstacle_LH2, Obstacle_H3W3,
    Obstacle_RA, Obstacle_UnUsed_4, Obstacle_Trigger, Obstacle_Wallrun, Obstacle_Reserver_2, Obstacle_Reserver_3,
    Obstacle_Reserver_4, Obstacle_Reserver_5, Obstacle_Reserver_6, Obstacle_Reserver_7, Obstacle_Reserver_8, Prop_Building_1,
    Prop_Building_2, Prop_Building_3, Prop_Building_4, Prop_Building_5, Prop_Building_6, Prop_Building_7, Prop_Building_8,
    Prop_Banner, Prop_Bush_01, Prop_Bushes_01, Prop_Fence_01, Prop_Flowerbox_01, Prop_Arch, Prop_Evil_Eyes, Prop_Chair_Cafe,
    Prop_ParkBench, Prop_Pipe_Valve, Prop_Satellitedish, Prop_Table_cafe, Prop_Bushes_Rooftop, Prop_Big_Arch, Prop_Drain_Hole,
    Prop_Ladder, Prop_Mid_Arch, Prop_Pipe_Attachement, Prop_Small_Arch, Prop_Pipe_Turn, Prop_Pipe, Prop_Pipe_End, Prop_Fat_Pipe,
    Prop_Antenna, Prop_Chimney, Prop_Chimney_2, Prop_Clothesline, Prop_Grill, Prop_Ladder_2, Prop_Lawnmower, Prop_Loungechair,
    Prop_Loungetable, Prop_Parasol, Prop_Roof_Entrance, Prop_Roof_Entrance_2, Prop_Roof_Entrance_Stairs, Prop_Scaffolding,
    Prop_Vent, Prop_Vent_2, Prop_Monitorwall_Chair, Prop_Monitorwall, Prop_Cage, Prop_Sprayed_Evil_Logo, Prop_Roadsign, Prop_Car,
    Prop_Van, Prop_Fruitstand_01, Prop_Fruitstand_02, Prop_Fruitbox_H2_Empty, Prop_Fruitbox_Empty, Prop_Fruitbox_Banana,
    Prop_Fruitbox_Apple, Prop_Fruitbox_Pineapple, Prop_Wallrun_Arch, Prop_Tree, Prop_Ropefence_03, Prop_Ropefence_03_Up,
    Prop_Ropefence_03_Start, Prop_Phonebooth, Prop_Building_1_Left, Prop_Building_2_Left, Prop_Building_3_Left,
    Prop_Building_4_Left, Prop_Building_5_Left, Prop_Building_6_Left, Prop_Building_7_Left, Prop_Building_8_Left,
    Prop_Bush_01_Left, Prop_Bushes_01_Left, Prop_Fence_01_Left, Prop_Flowerbox_01_Left, Prop_Chair_Cafe_Left, Prop_ParkBench_Left,
    Prop_Table_cafe_Left, Prop_Bushes_Rooftop_Left, Prop_Fruitstand_01_Left, Prop_Fruitstand_02_Left, Prop_Ropefence_03_Rope,
    Prop_AntiShadow, Prop_Sign_Arrow, Prop_Sign_X, Prop_Pillar_Damaged, Prop_Pillar_Intact, Prop_Vault_Door, Prop_Machine,
    Prop_Arrows_FossilMuseum_turn, Prop_Arrows_FossilMuseum, Prop_Bank, Prop_Lure_Sign, Prop_Cash_Sack_Closed,
    Prop_Cash_Sack_Open, Prop_Dumpster, Prop_PoliceCar, Prop_Balloon, Prop_Balloon_Frontlight, Prop_Prison, Prop_Ferret,
    Prop_Fire_VFX, Prop_Big_Monitor, Prop_Charging_Station, Prop_Grate_Hatch, Prop_Handwheel_Valve, Prop_Lane_Grate, Prop_Light,
    Prop_Machine_Base_Ceiling, Prop_Plaque1, Prop_Plaque2, Prop_Plaque3, Prop_Poster1, Prop_Poster2, Prop_Poster3,
    Prop_Railing_Inner_Corner, Prop_Railing_Outer_Corner, Prop_Railing_Straight, Prop_Robot_Worker_Arm,
    Prop_Robot_Worker_Charging, Prop_Robot_Worker_Head, Prop_Robot_Worker_Torso, Prop_Robot_Worker_Wheel, Prop_Security_Door,
    Prop_Sliding_Door, Prop_Round_Vault_Door, Prop_Warning_Light, Prop_Factory_Wall_Inner_Corner_1,
    Prop_Factory_Wall_Inner_Corner_2, Prop_Factory_Wall_Inner_Corner_3, Prop_Factory_Wall_Inner_Corner_4,
    Prop_Factory_Wall_Outer_Corner_1, Prop_Factory_Wall_Outer_Corner_2, Prop_Factory_Wall_Outer_Corner_3,
    Prop_Factory_Wall_Outer_Corner_4, Prop_Factory_Wall_Straight_1, Prop_Factory_Wall_Straight_2, Prop_Factory_Wall_Straight_3,
    Prop_Factory_Wall_Straight_4, Prop_Factory_Floor_Upper, Prop_Fat_Pipe_Plug, Prop_Factory_Building_L_1,
    Prop_Factory_Building_L_2, Prop_Factory_Building_L_3, Prop_Factory_Building_L_4, Prop_Factory_Building_R_1,
    Prop_Factory_Building_R_2, Prop_Factory_Building_R_3, Prop_Factory_Building_R_4, Prop_Large_Pillar,
    Prop_Mass_Charging_Station, Prop_Conveyor_Belt, Prop_Building_1_L, Prop_Building_1_R, Prop_Building_2_L, Prop_Building_2_R,
    Prop_Building_3_L, Prop_Building_3_R, Prop_Building_4_L, Prop_Building_4_R, Prop_Building_5_L, Prop_Building_5_R,
    Prop_Building_6_L, Prop_Building_6_R, Prop_Building_7_L, Prop_Building_7_R, Prop_Building_8_L, Prop_Building_8_R,
    Prop_Building_9_L, Prop_Building_9_R, Prop_Spruce_Group_1, Prop_Spruce_Group_2, Prop_Spruce_Group_3, Prop_Tall_Tree_1,
    Prop_Tall_Tree_2, Prop_Tall_Tree_3, Prop_Tall_Tree_Distance_1, Prop_Tall_Tree_Distance_2, Prop_Tall_Tree_Distance_3,
    Prop_Demon_Tree, Prop_Plant_Group_1, Prop_Plant_Group_2, Prop_Log_Crane, Prop_Crane_MiniScene, Prop_Crane_FossilMuseum,
    Prop_Crane_Robotfactory, Prop_Crane_SweetTown, Prop_Plant_Group_3, Prop_Plant_Group_4, Prop_Plant_Group_5, Prop_Plant_Group_6,
    Prop_Forest_Cliff_1, Prop_Forest_Cliff_2, Prop_Forest_Cliff_3, Prop_Forest_Water_Island_1, Prop_Forest_Water_Island_2,
    Prop_Forest_Water_Cattail_1, Prop_Forest_Water_Cattail_2, Prop_Forest_Water_Cattail_3, Prop_Forest_Cliff_Waterfall_1,
    Prop_Station_Goo_Container_01_L, Prop_Station_Goo_Container_01_R, Prop_Station_Platform_01, Prop_Station_Platform_02,
    Prop_Station_Side_Door_L_01, Prop_Station_Side_Door_L_02, Prop_Station_Side_Door_R_01, Prop_Station_Side_Door_R_02,
    Prop_Station_Ceiling_Support, Prop_Station_Crossroad, Prop_Station_Horizontal_Lane, Prop_Station_Goo_Container_02,
    Prop_Station_Goo_Container_03, Prop_Station_Space_Box_01, Prop_Station_Sealed_Container_Large,
    Prop_Station_Sealed_Container_Small, Prop_Station_Incubator, Prop_Station_Lower_Bridge_Narrow_Hall, Prop_Station_Goo_Pipe_01,
    Prop_Station_Goo_Pipe_02, Prop_Station_Pipe_Top, Prop_Station_Neon_Plant, Prop_Station_Toxic_Barrel, Prop_Station_Computer_R,
    Prop_Station_Computer_L, Prop_Reserver = 300, Collectable_OxygenBottle, Collectable_SignalBooster, Collectable_Sledgehammer,
    Collectable_BlueprintPiece, Collectable_EvilFlyingCameraDrone, Collectable_Banknotes, Collectable_EvilDevices,
    Collectable_EvilSurveillanceBalloons, Collectable_WaterBottle, Collectable_EnergyIcon, Collectable_EvilPropagandaLeaflet,
    Collectable_Matches, Collectable_DNASample, Collectable_ScentTrail, Collectable_Letter, Collectable_SecurityTape,
    Collectable_VillainToken, Collectable_Magnet3D, Collectable_SuperPowers, Collectable_Reserved_15, Collectable_Reserved_16,
    Collectable_Reserved_17, Collectable_Reserved_18, Collectable_Reserved_19, Collectable_Reserved_20, COUNT)

ENGINE_ENUM(LaneObjectAssetType, uint8_t, None, Collectable, Obstacle, Prop)

}  // namespace game

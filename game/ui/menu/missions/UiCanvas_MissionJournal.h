// UiCanvas_MissionJournal: all missions, on a road that climbs from chapter to chapter. Whoever has completed some gets here what
// they have brought, one after another, and begins the next one.
//
// The chapters around the chosen mission are there when it opens; the others come as the player scrolls towards them.
#pragma once

#include <string>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "game/config/Mission.h"
#include "game/config/Value.h"
#include "game/ui/menu/missions/MissionElementTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

ENGINE_ENUM(JournalCellState, int32_t, Default, Claimed, Reached, Selected, ReachedAndSelected)

ENGINE_ENUM(JournalCellAnimation, int32_t, ActivateCell, DeactivateCell)

struct CellAnimations {
    JournalCellAnimation cellAnimation = JournalCellAnimation::ActivateCell;
    std::shared_ptr<AnimationClip> cellAnimationClip;
    FIELDS(cellAnimation, cellAnimationClip)
};

class UiCanvas_MissionJournal final : public GUIPanel {
public:
    std::shared_ptr<Template> MissionElementDefault, MissionElementLarge;  // the second for missions that open a new place
    Ref<ScrollView> ScrollRect;
    Ref<Rectangle> MissionsLayout;                                                   // has the chapters
    Color StarColor;                                                                 // of a star that is won
    std::shared_ptr<Sprite> PurpleRewardImage, GreenRewardImage, OrangeRewardImage;  // cards: ahead, done, next
    std::shared_ptr<Sprite> MissionBanImg, MissionCompleteImg;                       // stations: next, done
    std::vector<CellAnimations> defaultTemplateClips, largeTemplateClips;            // by animation
    FIELDS_OF(GUIPanel, MissionElementDefault, MissionElementLarge, ScrollRect, MissionsLayout, StarColor, PurpleRewardImage,
              GreenRewardImage, OrangeRewardImage, MissionBanImg, MissionCompleteImg, defaultTemplateClips, largeTemplateClips)
    OPERATIONS(MissionClicked, PanelCloseButtonClicked, ClaimRewardPopupClosed, ChestOpeningClosed)

    // ---- its buttons
    // By the mission's index. One that the player has reached begins; of any other he sees what it will bring.
    void MissionClicked(const std::string& mission);
    void PanelCloseButtonClicked();

    // ---- a reward has been looked at
    void ClaimRewardPopupClosed();
    void ChestOpeningClosed() { rewardFlowOpen = false; }
    // What was in the chest that the next popup will show.
    void SetPreviousClaimRewards(std::vector<Value> rewards) { previousClaimRewards = std::move(rewards); }

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnPanelDestroyed() override;

private:
    using Cell = MissionElementTemplate;

    // ---- chapters
    Routine BuildChapters(int count, bool forward, bool isFirst);
    bool BuildChapter(const Template& source, int chapter, bool forward);
    void BuildCell(Node* parent, int index);
    void LoadPictures();
    void ShowFirst();
    void OnScrolled(Vector2 position);
    void ScrollTo(int mission);

    // ---- missions
    Cell* CellOf(int mission) const;
    Cell* CurrentCell() const;  // of the next one to be claimed; when all are, of the last
    JournalCellState CurrentState() const;
    JournalCellState StateOf(int mission) const;
    void SetCellState(Cell* cell, JournalCellState state, bool keepReward = false);
    void ShowStars(const Cell& cell, bool isAhead) const;
    void ShowFriend(const Cell& cell) const;
    float PlayCellAnimation(int mission, JournalCellAnimation animation);
    void ShowWhatWaits(const Cell& cell);
    void StartMission();
    void CheckSpecialOffer();

    // ---- claims
    Routine JournalClaimRoutine();
    bool ClaimNext();
    void FinishClaimsNow(bool skipPopup);
    void ShowReachedReward();
    Routine ClosePlacePopup(int popup);
    bool IsRewardShown();

    int missionCount = 0, completedCount = 0, claimedCount = 0, claimedAtOpen = 0;
    int focusIndex = 0;  // the chosen one
    int nextForwardChapter = 0, nextBackwardChapter = 0;
    std::vector<Ref<Cell>> cells;  // by mission; none before its chapter is built
    std::vector<Value> previousClaimRewards;
    RoutineHandle buildRoutine, claimRoutine;
    bool claiming = false;
    bool rewardFlowOpen = false;  // a popup or a chest shows what was claimed
    bool claimPending = false;    // something was claimed that the player hasn't seen yet
    RoutineScheduler ownRoutines;
};

}  // namespace game

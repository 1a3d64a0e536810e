/*
 * Builds the ladder from copies of a template row and animates the player's climb or fall. The
 * vector of rows, the order of the list's children and playerRowIndex describe the same ranking
 * and have to change together. During a move the list's layout is held and the player's row hangs
 * below another parent, so the children agree with the vector again only when MovePlayer has
 * ended.
 */
#include "game/ui/LadderPanel.h"

#include "engine/core/Time.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/SizeFitter.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/SpriteAssignJob.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

constexpr float LongestStep = 0.25f, LongestWay = 1;  // seconds

void SetHeight(Node& row, float y) {
    row.SetLocalPosition({row.LocalPosition().x, y, 0});
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the rows

void LadderPanel::ClearRows() {
    for (const Ref<LeaderboardRowTemplate>& row : rows)
        if (row) DestroyNow(row->node);
    rows.clear();
    // A move that was stopped halfway would have left the list held, and new rows would not be
    // arranged.
    HoldRows(false);
}

LeaderboardRowTemplate& LadderPanel::AddRow(const LeaderboardEntry& who, size_t place) {
    auto& row = *Instantiate(LeaderboardTemplate->node, LeaderboardLayout->node)->Get<LeaderboardRowTemplate>();
    ResLoadBase::_instance->myJobQueue->AddJob(
        std::make_shared<SpriteAssignJob>(ResLoad::instance->GetImageAsync(who.icon), row.UserAvatarImage.Get()));
    row.UserScore = who.score;
    Write(row.UserNameText, who.name);
    Write(row.UserScoreText, std::to_string(who.score));
    // The same place goes into the vector and into the order of the children, which keeps the two
    // alike.
    rows.insert(rows.begin() + static_cast<ptrdiff_t>(place), &row);
    row.node->SetIndex(static_cast<int>(place));
    row.node->SetActive(true);
    return row;
}

LeaderboardRowTemplate& LadderPanel::AddRival(const LeaderboardEntry& rival) {
    // With 90, 70, 70 and 50 in the list, a new 70 lands at index 3. This needs rows sorted by
    // score and does not shift playerRowIndex, so rivals come before the player.
    auto isWorse = [&](const Ref<LeaderboardRowTemplate>& row) { return row->UserScore < rival.score; };
    return AddRow(rival, std::ranges::find_if(rows, isWorse) - rows.begin());
}

LeaderboardRowTemplate& LadderPanel::AddPlayer(int score, int place) {
    // His row is not in the list yet, so the size itself is a valid place: the last.
    playerRowIndex = std::clamp(place, 0, static_cast<int>(rows.size()));
    LeaderboardRowTemplate& row =
        AddRow({LocalizationTexts::GetText(TextId::txt_you), SpriteId::Mini_DoVrIn, score}, playerRowIndex);
    row.player = true;
    if (row.PlayerStyle) row.PlayerStyle->Play();
    return row;
}

void LadderPanel::ShowPlace(LeaderboardRowTemplate& row, int place) {
    Write(row.RowNumberText, std::to_string(place + 1));
    if (row.Bg) row.Bg->sprite = row.player ? PlayerBg : NPCBg;
    // A row can also lose its medal when it is overtaken, so the image is switched off as well as
    // on.
    if (row.CoinImg && place < 2) row.CoinImg->sprite = place == 0 ? FirstCoin : SecondCoin;
    Show(row.CoinImg, place < 2);
}

void LadderPanel::ShowPlaces() {
    for (size_t place = 0; place < rows.size(); place++) ShowPlace(*rows[place], static_cast<int>(place));
}

void LadderPanel::ScrollToPlayer() {
    const auto& row = *rows[playerRowIndex]->Get<Rectangle>();
    ScrollRect->ScrollTo(row, 2 * row.Height());
}

// ---------------------------------------------------------------------------------------------------- the player's way

// While they are held, the list leaves them where they are.
void LadderPanel::HoldRows(bool hold) {
    Node* list = LeaderboardLayout->node;
    if (auto* layout = list->Get<Layout>()) layout->SetEnabled(!hold);
    if (auto* fitter = list->Get<SizeFitter>()) fitter->SetEnabled(!hold);
}

// Needs the player's row to be in the list already, at playerRowIndex.
Routine LadderPanel::MovePlayer(int newPlace) {
    newPlace = std::clamp(newPlace, 0, static_cast<int>(rows.size()) - 1);
    const int way = newPlace - playerRowIndex, step = way < 0 ? -1 : 1;
    if (way == 0) co_return;
    // Two rows take 0.25 seconds each, ten take 0.1 each, so a long way lasts about a second too.
    const float seconds = std::min(LongestStep, LongestWay / static_cast<float>(std::abs(way)));

    // Brings the rows to their final positions while the layout still works; the heights read
    // below rely on them.
    Layout::UpdateAll();
    HoldRows(true);
    const Ref<Node> player = rows[playerRowIndex]->node;
    // The mover covers the list exactly, so local heights in both can be compared and exchanged.
    PlayerMoverLayout->SetSize(LeaderboardLayout->Size());
    PlayerMoverLayout->node->SetLocalPosition(LeaderboardLayout->node->LocalPosition());
    player->SetParent(PlayerMoverLayout->node);
    while (playerRowIndex != newPlace) {
        const int next = playerRowIndex + step;
        const Ref<Node> rival = rows[next]->node;
        // Both are read once per step, before either row moves, so that the two end up exactly
        // exchanged.
        const float from = player->LocalPosition().y, to = rival->LocalPosition().y;
        for (float time = 0; time < seconds;) {
            co_await NextFrame();
            time += Time::Delta();
            const float share = std::min(1.0f, time / seconds);
            SetHeight(*player, std::lerp(from, to, share));
            SetHeight(*rival, std::lerp(to, from, share));
            ScrollToPlayer();
            // Scrolling moves the list, and the mover has to follow in the same frame or the
            // player's row would drift off.
            PlayerMoverLayout->node->SetLocalPosition(LeaderboardLayout->node->LocalPosition());
        }
        // Only after the animation, since ScrollToPlayer finds his row by playerRowIndex.
        std::swap(rows[playerRowIndex], rows[next]);
        ShowPlace(*rows[playerRowIndex], playerRowIndex);
        ShowPlace(*rows[next], next);
        playerRowIndex = next;
        OnPlayerMoved(step < 0);
    }
    player->SetParent(LeaderboardLayout->node);
    // The rivals have kept their order among themselves, so putting him at his index makes the
    // children match the vector before the layout resumes.
    player->SetIndex(playerRowIndex);
    HoldRows(false);
}

}  // namespace game

// Player: somebody who plays the whole game in a test. It runs frames until something happens, and ends the process with what it
// has waited for in vain.
//
//     Player::Start();
//     Player::Until("home", Player::IsHome);
#pragma once

#include <functional>
#include <string>

#include "game/app/InputId.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class PanelId : uint8_t;

class Player {
public:
    // The program, on a tiny screen. Few frames are enough for who doesn't steer.
    static void Start(int framesPerSecond = 60, uint32_t seed = 1);

    static void Check(bool isSo, const std::string& what);
    // Whatever the tutorial asks for meanwhile, he does, and advertisements that he hasn't asked for he closes.
    static void Until(const std::string& what, const std::function<bool()>& isSo, double patience = 120);  // seconds of the game
    static void Wait(double seconds);

    // The button that raises the event, on the topmost panel or the top bar, as soon as it is there.
    static void Click(Vantor::Input::ID event, const std::string& argument = "");
    static void Open(PanelId panel);  // by a button that leads there
    static bool IsOpen(PanelId panel);

    static bool IsRunning();  // and nothing stops him
    // Runs the mission that has begun, until he has so many of its stars. With the third it ends by itself.
    static void WinStars(int count);
    // With the back key, through all that opens meanwhile; a run he gives up.
    static void GoHome();
    static bool IsHome();  // and nothing over it

private:
    static void AnswerHint();
};

}  // namespace game

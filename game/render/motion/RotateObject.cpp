/*
 * Turns the node steadily, or adds up the angles that it turns from frame to frame and takes back
 * the excess.
 */
#include "game/render/motion/RotateObject.h"

#include "engine/core/Time.h"
#include "engine/scene/Node.h"

namespace game {

void RotateObject::OnCreate() {
    lastRotation = node->Rotation();
}

void RotateObject::OnUpdate() {
    if (continuousRotation)
        node->SetLocalRotation(node->LocalRotation() * FromAngles(axis * Time::Delta() * speed));
    else if (stopAfterDegrees > 0 && !isDone)
        StopTurn();
}

void RotateObject::StopTurn() {
    turned += Angle(lastRotation, node->Rotation());
    lastRotation = node->Rotation();
    if (turned <= stopAfterDegrees) return;
    // With a limit of 90 and 97 turned, this is a turn of -7 around Up.
    node->SetLocalRotation(node->LocalRotation() * AngleAxis(stopAfterDegrees - turned, Up));
    isDone = true;
}

}  // namespace game

/*
 * Runs the packer on two folders; the exit code is 0 when all is right, 1 after mistakes, 2 for a
 * wrong call.
 */
#include <cstdio>

#include "engine/platform/Workers.h"
#include "game/Types.h"
#include "tools/packer/Packer.h"

int main(int count, char** words) {
    if (count != 3) {
        std::fputs("pack CONTENT OUTPUT: checks the folder CONTENT and writes what the game reads to OUTPUT\n", stderr);
        return 2;
    }
    game::RegisterGameTypes();
    bool isRight = packer::Packer(words[1], words[2]).Run();
    engine::Workers::Stop();
    return isRight ? 0 : 1;
}

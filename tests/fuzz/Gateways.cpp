// What a load balancer says, unscrambled.
#include "game/net/LoadBalancerReply.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::LoadBalancerReply::Parse({data, size});
    return 0;
}

#pragma once

#include "app/samples/server/World.h"
#include "protocol/gift_grab.h"

namespace Quib::Samples {

// The rules of the game with hidden gifts, at first those in Assets/Samples/game/GiftGrab/gift_grab.json.
struct GiftGrabRules : Client::TGiftGrabConfigResponse {
  GiftGrabRules() : TGiftGrabConfigResponse(Authored<TGiftGrabConfigResponse>("gift_grab")) {}
};

}  // namespace Quib::Samples

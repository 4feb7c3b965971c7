#pragma once

namespace Quib {

struct LoadingScreenFadeOutMessage {};       // a message: the loading screen is gone
struct LoadingScreenFadeOutStartMessage {};  // it begins to go

}  // namespace Quib

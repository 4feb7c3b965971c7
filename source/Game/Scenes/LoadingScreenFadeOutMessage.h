#pragma once

namespace Quib {

struct LoadingScreenFadeOutMessage {};       // a message: the loading screen is gone
struct LoadingScreenFadeOutStartMessage {};  // the loading screen begins to fade out

}  // namespace Quib

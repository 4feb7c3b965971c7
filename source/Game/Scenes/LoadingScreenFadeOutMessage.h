#pragma once

namespace Quib {

struct LoadingScreenFadeOutMessage {};  // a message: the loading screen is gone

}  // namespace Quib

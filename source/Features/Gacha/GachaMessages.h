#pragma once

namespace Quib {

struct GachaResetMessage {};  // the wheel stops where it is

}  // namespace Quib

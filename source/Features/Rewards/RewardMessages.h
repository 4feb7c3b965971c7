#pragma once

namespace Quib {

struct ShowGadgetInfoPopupMessage {};  // a popup tells about a gadget: tooltips make room

}  // namespace Quib

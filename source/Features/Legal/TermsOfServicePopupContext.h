#pragma once

#include "source/Features/Legal/TermsOfServiceService.h"

namespace Quib {

struct TermsOfServicePopupContext {
  Engine::Ref<Quib::TermsOfServiceFacade> TermsOfServiceFacade;
  Engine::Callback<void()> AgreeCallback;
};

}  // namespace Quib

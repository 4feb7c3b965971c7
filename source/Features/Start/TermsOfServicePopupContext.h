/*
 * Carries a facade reference and an argument-free callback together as one value.
 */
#pragma once

#include "source/Features/Start/TermsOfServiceService.h"

namespace Quib {

struct TermsOfServicePopupContext {
  Engine::Ref<Quib::TermsOfServiceFacade> TermsOfServiceFacade;
  Engine::Callback<void()> AgreeCallback;
};

}  // namespace Quib

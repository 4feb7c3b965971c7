#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Quib {

// The texts for whom an alliance takes in, and for a member's role.
class AlliancePolicySearchResultTextBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(AlliancePolicySearchResultTextBinding)
};
class AllianceRoleTextBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(AllianceRoleTextBinding)
};

}  // namespace Quib

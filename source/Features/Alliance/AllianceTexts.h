#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Quib {

// What players call an alliance's way to take in members, and a member's role.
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

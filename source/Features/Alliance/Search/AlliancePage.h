#pragma once

#include "source/Game/Screens/Tabs.h"

namespace Quib {

struct SearchAllianceResult;

// A page about alliances: behind a tab, or alone on a screen of its own.
class AlliancePage : public TabElementViewModel {
 public:
  void SetData(const Engine::Any& data) override { _context = data; }
  void OnShow() override;
  void OnHide() override;
  virtual void Remove(const std::shared_ptr<SearchAllianceResult>& /*gone*/) {}  // the alliance no longer exists

 private:
  Engine::Any _context;
  DESCRIBED(AlliancePage)
};

}  // namespace Quib

#pragma once

#include "sdk/analytics/AnalyticsPackage.h"

namespace Kestrix::Analytics {

// Stores the current funnel, if any. Main thread only.
class FunnelTrackingService : public Engine::Object, public IFunnelTrackingApi {
 public:
  void StartFunnel(const std::string& flowName) override {  // replaces the current one; "" keeps it
    if (!flowName.empty()) _funnel = {.FlowName = flowName};
  }
  void StopFunnel() override { _funnel = {}; }
  void IncrementFunnelOrder() { _funnel.FlowOrder += IsRunning() ? 1 : 0; }

  std::string FunnelName() const override { return _funnel.FlowName; }
  int32_t FunnelOrder() const override { return _funnel.FlowOrder; }
  std::string ScreenId() const override { return _funnel.ScreenId; }
  void SetScreenId(const std::string& id) override { Set(&Funnel::ScreenId, id); }
  std::string ScreenName() const override { return _funnel.ScreenName; }
  void SetScreenName(const std::string& name) override { Set(&Funnel::ScreenName, name); }
  std::string ScreenCategory() const override { return _funnel.ScreenCategory; }
  void SetScreenCategory(const std::string& category) override { Set(&Funnel::ScreenCategory, category); }
  std::string ScreenSubcategory() const override { return _funnel.ScreenSubcategory; }
  void SetScreenSubcategory(const std::string& subcategory) override { Set(&Funnel::ScreenSubcategory, subcategory); }
  std::string PreviousScreenCategory() const override { return _funnel.PreviousScreenCategory; }
  void SetPreviousScreenCategory(const std::string& category) override {
    Set(&Funnel::PreviousScreenCategory, category);
  }

 private:
  struct Funnel {
    std::string FlowName;
    int32_t FlowOrder = 0;
    std::string ScreenId = {}, ScreenName = {}, ScreenCategory = {}, ScreenSubcategory = {},
                PreviousScreenCategory = {};
  };
  bool IsRunning() const { return !_funnel.FlowName.empty(); }
  void Set(std::string Funnel::* field, const std::string& value) {
    if (IsRunning()) _funnel.*field = value;
  }
  Funnel _funnel;
};

}  // namespace Kestrix::Analytics

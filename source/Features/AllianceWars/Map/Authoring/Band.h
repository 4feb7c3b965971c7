#pragma once

#include "source/Features/AllianceWars/Map/Authoring/Observation.h"
#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"

namespace Quib {

class BandPoint;

// A band's authored values. A band with a parent takes the parent's zone, unless that is Center, and gets a name made
// of its index, its zone and its depth.
class BandData : public Engine::Component {
 public:
  float MinDistanceBetweenNodes = 1, MaxDistanceBetweenNodes = 5, MinDistanceBetweenFamilies = 10;
  EWarZone WarZone = EWarZone::Center;
  Engine::Ref<BandData> ParentBand;  // null: it has no parent
  uint32_t MinNodes = 0, MaxNodes = 0;

  void SetMinDistanceBetweenNodes(float value);  // clamped so that the minimum never exceeds the maximum
  void SetMaxDistanceBetweenNodes(float value);
  void SetMinDistanceBetweenFamilies(float value);
  void SetParentBand(Engine::Ref<BandData> parent);
  void SetWarZone(EWarZone zone);
  int32_t GetOrder() const { return int32_t(Above().size()); }  // how many parents it has above it
  ObservableChild& ChangeNotifier() const { return Owner().Require<ObservableChild>(); }

  void HandleCreation() override { ChangeNotifier(); }
  void HandleEnable() override { Validate(); }

 private:
  void Validate();
  std::vector<const BandData*> Above() const;
  void HandleParentChange(ObservableChild& parent);

  Engine::Ref<BandData> _lastParentBand;
  DESCRIBED(BandData)
};

// The line of a band through the scene, made of the points below it.
class Band : public Engine::Component {
 public:
  std::vector<Engine::Ref<BandPoint>> BandPoints() const;  // in the order in which they lie below it
  WarZoneBand ToWarZoneBand() const;

  void HandleCreation() override;
  void HandleEnable() override;

 private:
  void HandlePoint(ObservableChild&) { HandleMove(); }
  void HandleMove() { Owner().Require<ObservableChild>().InvokeChanged(); }
  DESCRIBED(Band)
};

class BandPoint : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;

 private:
  void HandleBand(ObservableChild& band);
  void HandleMove() { Owner().Require<ObservableChild>().InvokeChanged(); }

  Engine::Ref<BandData> _bandData;  // the values of the point's band
  DESCRIBED(BandPoint)
};

}  // namespace Quib

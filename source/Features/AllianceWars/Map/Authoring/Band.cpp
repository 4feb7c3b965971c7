#include "source/Features/AllianceWars/Map/Authoring/Band.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(BandData, Engine::Component, MinDistanceBetweenNodes, MaxDistanceBetweenNodes, MinDistanceBetweenFamilies,
         WarZone, ParentBand, MinNodes, MaxNodes);
DESCRIBE(Band, Engine::Component);
DESCRIBE(BandPoint, Engine::Component);

// ---- A band's values

void BandData::SetMinDistanceBetweenNodes(float value) {
  MinDistanceBetweenNodes = std::min(value, MaxDistanceBetweenNodes);
  Validate();
}
void BandData::SetMaxDistanceBetweenNodes(float value) {
  MaxDistanceBetweenNodes = std::max(value, MinDistanceBetweenNodes);
  Validate();
}
void BandData::SetMinDistanceBetweenFamilies(float value) {
  MinDistanceBetweenFamilies = value;
  Validate();
}
void BandData::SetParentBand(Engine::Ref<BandData> parent) {
  ParentBand = std::move(parent);
  Validate();
}
void BandData::SetWarZone(EWarZone zone) {
  WarZone = zone;
  Validate();
}

// All parents above this band. Authored bands may refer to each other in a circle: each is listed once.
std::vector<const BandData*> BandData::Above() const {
  std::vector<const BandData*> above;
  for (auto band = ParentBand; band && std::ranges::find(above, band.Get()) == above.end(); band = band->ParentBand) {
    above.push_back(band.Get());
  }
  return above;
}

void BandData::Validate() {
  const auto above = Above();
  if (std::ranges::find(above, this) != above.end()) {
    QuibDebug::LogError("Band can't parent itself : " + Owner().Name);
    ParentBand = nullptr;
  }
  if (ParentBand == _lastParentBand) return;
  if (_lastParentBand) {
    _lastParentBand->ChangeNotifier().Changed.Remove(Engine::Bind<&BandData::HandleParentChange>(this));
  }
  _lastParentBand = ParentBand;
  if (ParentBand) ParentBand->ChangeNotifier().Changed.Add(Engine::Bind<&BandData::HandleParentChange>(this));
}

void BandData::HandleParentChange(ObservableChild&) {
  if (ParentBand->WarZone != EWarZone::Center) WarZone = ParentBand->WarZone;
  Owner().Name = Engine::Format("band_{0}_{1}_{2}", Owner().SiblingIndex(),
                                Engine::ToLower(std::string(Engine::EnumName(WarZone))), GetOrder());
  ChangeNotifier().InvokeChanged();
}

// ---- The band's line

void Band::HandleCreation() {
  Owner().Require<ObserverParent>();
  Owner().Require<ObservableChild>();
  Owner().Require<TransformChangedDispatcher>();
}

void Band::HandleEnable() {
  Owner().Require<ObserverParent>().ObservedChanged.Add(Engine::Bind<&Band::HandlePoint>(this));
  Owner().Require<TransformChangedDispatcher>().TransformChanged.Add(Engine::Bind<&Band::HandleMove>(this));
}

std::vector<Engine::Ref<BandPoint>> Band::BandPoints() const {
  std::vector<Engine::Ref<BandPoint>> points;
  for (const auto& child : Owner().Require<ObserverParent>().ObservableChildren()) {
    if (const auto point = child->Owner().Find<BandPoint>()) points.push_back(point);
  }
  std::ranges::stable_sort(points, {}, [](const auto& point) { return point->Owner().SiblingIndex(); });
  return points;
}

WarZoneBand Band::ToWarZoneBand() const {
  const BandData& data = Owner().Require<BandData>();
  WarZoneBand band;
  band.Identifier = Owner().Name;
  band.WarZone = data.WarZone;
  band.Order = data.GetOrder();
  band.MinDistanceBetweenNodes = data.MinDistanceBetweenNodes;
  band.MinDistanceBetweenFamilies = data.MinDistanceBetweenFamilies;
  band.MaxDistanceBetweenNodes = data.MaxDistanceBetweenNodes;
  band.MinNodes = int32_t(data.MinNodes);
  band.MaxNodes = int32_t(data.MaxNodes);
  if (data.ParentBand) band.AnchorBandId = data.ParentBand->Owner().Name;
  for (const auto& point : BandPoints()) {
    band.BandPoints.push_back({point->Owner().Position(), int32_t(band.BandPoints.size())});
  }
  return band;
}

// ---- The line's points

void BandPoint::HandleCreation() {
  Owner().Require<ObservableChild>();
  Owner().Require<TransformChangedDispatcher>();
}

void BandPoint::HandleEnable() {
  const auto above = Owner().Parent();
  _bandData = above ? above->FindAbove<BandData>() : nullptr;
  if (_bandData) _bandData->ChangeNotifier().Changed.Add(Engine::Bind<&BandPoint::HandleBand>(this));
  Owner().Require<TransformChangedDispatcher>().TransformChanged.Add(Engine::Bind<&BandPoint::HandleMove>(this));
}

void BandPoint::HandleBand(ObservableChild& band) {
  Owner().Name = Engine::Format("p{0} ({1})", Owner().SiblingIndex(), band.Owner().Name);
}

}  // namespace Quib

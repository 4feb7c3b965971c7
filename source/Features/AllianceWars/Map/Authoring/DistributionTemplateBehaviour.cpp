#include "source/Features/AllianceWars/Map/Authoring/DistributionTemplateBehaviour.h"

#include "engine/core/Json.h"
#include "source/Features/AllianceWars/Map/Authoring/Band.h"

namespace Quib {

DESCRIBE(DistributionTemplateBehaviour, Engine::Component);
DESCRIBE(DistributionTemplateJsonExporter, Engine::Component, DistributionTemplate, Json, Export);

void DistributionTemplateBehaviour::HandleCreation() {
  Owner().Require<ObserverParent>();
  Owner().Require<ObservableChild>();
}

void DistributionTemplateBehaviour::HandleEnable() {
  Owner().Require<ObserverParent>().ObservedChanged.Add(
      Engine::Bind<&DistributionTemplateBehaviour::HandleChange>(this));
}

void DistributionTemplateBehaviour::HandleChange(ObservableChild&) {
  _template = std::make_shared<Quib::WarZoneDistributionTemplateData>();
  _template->Name = Owner().Name;
  for (const auto& child : Owner().Require<ObserverParent>().ObservableChildren()) {
    if (const auto band = child->Owner().Find<Band>()) _template->Bands.push_back(band->ToWarZoneBand());
  }
  Owner().Require<ObservableChild>().InvokeChanged();
}

// ---- As text

static Engine::Any ToJson(const BandPointData& point) {
  Engine::Any position, written;
  position.Set("x", point.Position.X);
  position.Set("y", point.Position.Y);
  position.Set("z", point.Position.Z);
  written.Set("Position", position);
  written.Set("Order", point.Order);
  return written;
}

static Engine::Any ToJson(const WarZoneBand& band) {
  Engine::Any written;
  written.Set("Identifier", band.Identifier);
  written.Set("WarZone", int32_t(band.WarZone));
  written.Set("Order", band.Order);
  written.Set("MinDistanceBetweenNodes", band.MinDistanceBetweenNodes);
  written.Set("MinDistanceBetweenFamilies", band.MinDistanceBetweenFamilies);
  written.Set("MaxDistanceBetweenNodes", band.MaxDistanceBetweenNodes);
  written.Set("MinNodes", band.MinNodes);
  written.Set("MaxNodes", band.MaxNodes);
  written.Set("AnchorBandId", band.AnchorBandId);
  Engine::ValueList points;
  for (const BandPointData& point : band.BandPoints) points.push_back(ToJson(point));
  written.Set("BandPoints", points);
  return written;
}

void DistributionTemplateJsonExporter::Export() {
  const auto data = DistributionTemplate ? DistributionTemplate->WarZoneDistributionTemplateData() : nullptr;
  if (!data) return;
  Engine::Any written;
  written.Set("Identifier", data->Identifier);
  written.Set("Name", data->Name);
  Engine::ValueList bands;
  for (const WarZoneBand& band : data->Bands) bands.push_back(ToJson(band));
  written.Set("Bands", bands);
  Json = Engine::Json::Write(written);
}

}  // namespace Quib

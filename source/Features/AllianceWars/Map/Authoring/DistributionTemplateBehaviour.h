#pragma once

#include "source/Features/AllianceWars/Map/Authoring/Observation.h"
#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"

namespace Quib {

// The root of a scene in which designers lay out the bands of a war's map. It keeps the resulting template up to date.
class DistributionTemplateBehaviour : public Engine::Component {
 public:
  using Template = std::shared_ptr<Quib::WarZoneDistributionTemplateData>;

  const Template& WarZoneDistributionTemplateData() const { return _template; }
  void HandleCreation() override;
  void HandleEnable() override;

 private:
  void HandleChange(ObservableChild& band);

  Template _template;
  DESCRIBED(DistributionTemplateBehaviour)
};

// Writes a template as JSON in the catalogue's format.
class DistributionTemplateJsonExporter : public Engine::Component {
 public:
  Engine::Ref<DistributionTemplateBehaviour> DistributionTemplate;
  std::string Json;
  void Export();
  DESCRIBED(DistributionTemplateJsonExporter)
};

}  // namespace Quib

#pragma once

#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// The tutorial as a single packed file, which needs no bundle.
struct TutorialModelsContentData {
  std::string StepsData;       // TutorialModelsContent as JSON
  Engine::Bytes RequestsData;  // TutorialRequestData, by SerializationHelper
  RECORD(TutorialModelsContentData)

  // Where the tutorial's content manager has it; null: the file is missing or damaged.
  static std::shared_ptr<const TutorialModelsContent> LoadContentFromDisk();
  static std::shared_ptr<const TutorialModelsContent> LoadFromJson(const std::string& path);  // throws what is wrong
};

}  // namespace Quib

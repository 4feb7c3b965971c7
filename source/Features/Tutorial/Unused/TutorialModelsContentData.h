#pragma once

#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// The tutorial's content as a single packed file, which needs no bundle.
struct TutorialModelsContentData {
  std::string StepsData;       // TutorialModelsContent as JSON
  Engine::Bytes RequestsData;  // TutorialRequestData, by SerializationHelper
  RECORD(TutorialModelsContentData)

  // Reads the file of the tutorial's content manager; null: it is missing or damaged.
  static std::shared_ptr<const TutorialModelsContent> LoadContentFromDisk();
  // Throws an error if the file can't be read.
  static std::shared_ptr<const TutorialModelsContent> LoadFromJson(const std::string& path);
};

}  // namespace Quib

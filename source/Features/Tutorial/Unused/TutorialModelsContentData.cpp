/*
 * Unpacks the tutorial's content from one file in two stages: the outer object is read first, then
 * the steps from its JSON text and the recorded requests from its bytes. LoadContentFromDisk finds
 * the file and turns an error into null; LoadFromJson does the reading.
 */
#include "source/Features/Tutorial/Unused/TutorialModelsContentData.h"

#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Util/SerializationHelper.h"
#include "source/Features/Tutorial/TutorialContentConstants.h"

namespace Quib {

DESCRIBE(TutorialModelsContentData, void, StepsData, RequestsData);
// These names tie the classes in stored data to the types here. They must stay as they are in
// existing files, even if a type is renamed or moved.
static const StoredClass _file(std::type_identity<TutorialModelsContentData>(),
                               "Morvent.Quib.Tutorial.TutorialModelsContentData");
static const StoredClass _recording(std::type_identity<TutorialRequestData>(),
                                    "Morvent.Quib.Tutorial.TutorialRequestData");
static const StoredClass _request(std::type_identity<StoredTutorialRequest>(),
                                  "Morvent.Quib.Tutorial.StoredTutorialRequest");
static const StoredClass _response(std::type_identity<RequestByteArray>(), "Morvent.Quib.Tutorial.RequestByteArray");

using Content = std::shared_ptr<const TutorialModelsContent>;

Content TutorialModelsContentData::LoadContentFromDisk() {
  Content content;
  // If anything inside throws, the assignment never happens and content stays null, which is how
  // the caller learns of the failure.
  Engine::FrameClock::Guard("Could not load tutorial models from disk", [&content] {
    const auto manager = QuibStaticContentManager::Instance().GetManager<OnlineTutorialContentManager>();
    content = LoadFromJson(manager->ContentFolder() + "/" + std::string(TutorialContentConstants::BaseFilename));
  });
  return content;
}

Content TutorialModelsContentData::LoadFromJson(const std::string& path) {
  const auto file =
      SerializationHelper::DeserializeObject<TutorialModelsContentData>(Engine::Files::ReadBytes(path), true);
  const auto content = std::make_shared<TutorialModelsContent>();
  // Fills the steps only; the recorded requests are stored separately and must be added
  // afterwards.
  Engine::Json::Fill(TutorialModelsContent::OwnType, static_cast<Engine::Object*>(content.get()),
                     Engine::Json::Parse(file.StepsData));
  content->RequestData = SerializationHelper::DeserializeObject<TutorialRequestData>(file.RequestsData, false);
  return content;
}

}  // namespace Quib

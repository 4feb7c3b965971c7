#include "app/samples/texts/Texts.h"

#include "app/samples/texts/SampleFiles.h"
#include "engine/files/Files.h"

namespace Quib {

std::string AllTexts() {
  std::string all;
  for (const std::string& file : SampleFiles("texts.csv")) all += Engine::Files::ReadText(file);
  return all;
}

void MakePackage(const std::string& folder) {
  const std::string texts = AllTexts(), place = folder + "/Localization/";
  std::filesystem::create_directories(place + "Content");
  for (const std::string name : {"en_US", "en_US_liveops"}) {
    Engine::Files::Write(place + name + ".version", "0");
    Engine::PackFiles(place + "Content/" + name + ".tgz", {{"data/" + name + ".csv", {texts.begin(), texts.end()}}});
  }
}

}  // namespace Quib

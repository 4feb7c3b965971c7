#include "source/Features/BattleView/Stage/RimLightParsedArguments.h"

#include <ranges>

#include "engine/core/Text.h"
#include "source/Features/BattleView/Animation/ReadDecimal.h"

namespace Quib {

static float NeedNumber(const std::string& word) {
  const auto number = ReadDecimal(word);
  if (!number) throw Engine::FormatError("'" + word + "' isn't a number.");
  return *number;
}

// Parses "1:0.5:0". No value: the word has another form.
static std::optional<Engine::Vector3> ReadTriple(const std::string& word) {
  std::vector<float> numbers;
  for (const auto part : std::views::split(word, ':')) {
    const auto number = ReadDecimal(std::string_view(part.begin(), part.end()));
    if (!number) return {};
    numbers.push_back(*number);
  }
  if (numbers.size() != 3) return {};
  return Engine::Vector3{numbers[0], numbers[1], numbers[2]};
}

static RimLightParsedArguments Parse(const std::vector<std::string>& args) {
  RimLightParsedArguments light;
  if (args.empty()) return light;
  if (args.size() < 3) throw Engine::ArgumentError("Seconds and a target are missing.");
  light.OnOrOff = Engine::EnumValue<EOnOffParameter>(args[0], /*ignoreCase=*/true).value_or(EOnOffParameter::On);
  light.TransitionTimeInSeconds = NeedNumber(args[1]);
  light.Target = Engine::EnumValue<EHelper>(args[2], /*ignoreCase=*/true).value_or(EHelper::Camera1);
  const auto isSet = [&](size_t index) { return index < args.size() && args[index] != "none"; };
  if ((light.SetColor = isSet(3))) {
    if (const auto color = ReadTriple(args[3])) light.Color = {color->X, color->Y, color->Z, 1};
  }
  if ((light.SetDirection = isSet(4))) {
    light.Direction = ReadTriple(args[4]).value_or(RimLightParsedArguments::DefaultDirection);
  }
  if ((light.SetIntensity = isSet(5))) light.Intensity = NeedNumber(args[5]);
  return light;
}

bool RimLightParsedArguments::TryParseArguments(const std::vector<std::string>& args, std::string& errorMessage) {
  errorMessage = "";
  try {
    *this = Parse(args);
  } catch (const Engine::Error& error) { errorMessage = error.what(); }
  return errorMessage.empty();
}

void RimLightParsedArguments::ClampDirectionValues() {
  for (float* part : {&Direction.X, &Direction.Y, &Direction.Z}) *part = std::clamp(*part, -1.f, 1.f);
}

std::string RimLightParsedArguments::Compile() const {
  const auto triple = [](bool isSet, float a, float b, float c) {
    return isSet ? Engine::Format("{0}:{1}:{2}", a, b, c) : "none";
  };
  return Engine::Format(" {0} {1} {2} {3} {4} {5}", OnOrOff, TransitionTimeInSeconds, Target,
                        triple(SetColor, Color.R, Color.G, Color.B),
                        triple(SetDirection, Direction.X, Direction.Y, Direction.Z),
                        SetIntensity ? Engine::Format("{0}", Intensity) : "none");
}

}  // namespace Quib

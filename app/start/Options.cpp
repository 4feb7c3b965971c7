#include "app/start/Options.h"

#include <iostream>

#include "engine/Application.h"
#include "engine/core/Error.h"

namespace Quib {

Options ReadOptions(int count, char** arguments, Options known) {
  std::string all;
  for (const auto& [name, value] : known) all += " " + name;
  for (int i = 1; i < count; i += 2) {
    const auto option = known.find(arguments[i]);
    if (option == known.end()) {
      throw Engine::ArgumentError("Nobody knows " + std::string(arguments[i]) + ". There are:" + all + ".");
    }
    if (i + 1 == count || !*arguments[i + 1]) throw Engine::ArgumentError(option->first + " needs a value.");
    option->second = arguments[i + 1];
  }
  return known;
}

int EndOf(int (*run)(int count, char** arguments), int count, char** arguments) {
  try {
    return run(count, arguments);
  } catch (const Engine::ArgumentError& error) {
    std::cerr << error.what() << "\n";
    return 2;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}

void ExplainSilence() {
  if (Engine::HasDisplay() || std::getenv("PICTURES")) return;
  std::cout << "There is no display for a window. PICTURES=folder before the command leaves pictures." << std::endl;
}

}  // namespace Quib

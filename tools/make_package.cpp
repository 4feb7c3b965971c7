// Creates the files with the texts that ship with the game; called by the build: make_package FOLDER

#include <iostream>

#include "app/samples/texts/Texts.h"

int main(int, char** arguments) {
  try {
    Quib::MakePackage(arguments[1]);
  } catch (const std::exception& error) {
    std::cerr << "error: " << error.what() << "\n";
    return 1;
  }
}

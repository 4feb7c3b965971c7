#pragma once

#include <cstddef>
#include <filesystem>

// What this process has open. Whatever ends has to give its part back.
struct Handles {
  static size_t Files() { return Count("/proc/self/fd"); }
  static size_t Threads() { return Count("/proc/self/task"); }

 private:
  static size_t Count(const char* folder) {
    return size_t(std::distance(std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator()));
  }
};

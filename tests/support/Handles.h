#pragma once

#include <cstddef>
#include <filesystem>

// Counts the open files and threads of this process, to check that whatever has ended released its own.
struct Handles {
  static size_t Files() { return Count("/proc/self/fd"); }
  static size_t Threads() { return Count("/proc/self/task"); }

 private:
  static size_t Count(const char* folder) {
    return size_t(std::distance(std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator()));
  }
};

#pragma once

#include <string>

#include "source/Common/Util/SerializationHelper.h"

namespace Quib {

// Stores whole objects in the game's private folder, one file for each. With `environmentSpecific`, each server
// environment has its own file. Errors are reported by the return value; those of writing are also logged. Any thread.
struct QuibDiskPersistenceService {
  static bool TrySaveBinaryData(const std::string& relativePath, const Engine::Any& value, bool environmentSpecific);
  template <class T>
  static bool TryLoadBinaryData(const std::string& relativePath, T& value, bool environmentSpecific) {
    return TryRead(ReadFile(GetFilePath(relativePath, environmentSpecific)), value);
  }
  // Returns true if the file no longer exists.
  static bool DeleteBinaryData(const std::string& relativePath, bool environmentSpecific);
  static bool FileExists(const std::string& relativePath, bool environmentSpecific);
  static std::string GetFilePath(const std::string& relativePath, bool environmentSpecific);

  template <class T>
  static bool ParseBinaryData(const Engine::Bytes& buffer, T& value) {  // of a data asset; a failure is logged
    bool isRead = TryRead(buffer, value);
    if (!isRead && !buffer.empty()) LogUnreadable();
    return isRead;
  }

  // Tables that ship with the game.
  static void SaveBinaryDataAsAsset(const std::string& relativePath, const Engine::Any& value);
  template <class T>
  static bool LoadBinaryAsset(const std::string& relativePath, T& value) {
    return TryRead(ReadFile(GetAssetPath(relativePath)), value);
  }

 private:
  template <class T>
  static bool TryRead(const Engine::Bytes& bytes, T& value) {  // returns false if there are no bytes
    value = T();
    if (bytes.empty()) return false;
    try {
      value = SerializationHelper::DeserializeObject<T>(bytes, false);
      return true;
    } catch (const Engine::Error&) { return false; }
  }
  static Engine::Bytes ReadFile(const std::string& path);
  static bool TryWrite(const std::string& path, const Engine::Any& value);
  static std::string GetAssetPath(const std::string& relativePath);
  static void LogUnreadable();
};

}  // namespace Quib

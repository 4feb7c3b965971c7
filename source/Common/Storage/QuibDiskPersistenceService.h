#pragma once

#include <string>

#include "source/Common/Util/SerializationHelper.h"

namespace Quib {

// Whole objects in files of the game's private folder, one each. A file of one server environment is not seen from
// another. Failures are answers; those of writing are logged. Any thread.
struct QuibDiskPersistenceService {
  static bool TrySaveBinaryData(const std::string& relativePath, const Engine::Any& value, bool environmentSpecific);
  template <class T>
  static bool TryLoadBinaryData(const std::string& relativePath, T& value, bool environmentSpecific) {
    return TryRead(ReadFile(GetFilePath(relativePath, environmentSpecific)), value);
  }
  // True: the file isn't there now.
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
  static bool TryRead(const Engine::Bytes& bytes, T& value) {  // no bytes: nothing was stored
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

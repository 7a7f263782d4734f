#pragma once
#include <string>

// Small values by key that outlive a run, in one file of the persistent folder. They are written by Save() and when
// the engine stops. A key holds an int or a text; asked for the other kind it gives the fallback.
namespace Prefs {

bool HasKey(const std::string& key);
int GetInt(const std::string& key, int fallback = 0);
std::string GetString(const std::string& key, const std::string& fallback = {});
void SetInt(const std::string& key, int value);
void SetString(const std::string& key, const std::string& value);
void DeleteKey(const std::string& key);
void Save();  // a failure is logged

}  // namespace Prefs

/*
 * Asks SDL for the user's locales and keeps their language codes without the countries, so two
 * regions of one language give the same code twice.
 */
#include "engine/desktop/Languages.h"

#include <SDL.h>

namespace engine {

std::vector<std::string> SystemLanguages() {
  std::vector<std::string> languages;
  SDL_Locale* locales = SDL_GetPreferredLocales();
  // The list ends with an entry whose language is null, and the list itself is null when SDL can't
  // tell; the result is then empty.
  for (const SDL_Locale* locale = locales; locale && locale->language; ++locale) languages.push_back(locale->language);
  SDL_free(locales);
  return languages;
}

}  // namespace engine

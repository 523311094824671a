# Writes two headers from the table of texts. The first one, `header`, defines the enumeration Text with the names and
# numbers of the texts. The second one, TextsByName.h in the same folder, is used to find texts by the names in help
# pages. The headers only change when a name or a number does. So a text with new words rebuilds only the text library.
function(korvane_text_names table header)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS "${table}")
  file(READ "${table}" lines)
  string(REGEX MATCHALL "\n{[A-Za-z0-9_]+, [0-9]+," entries "${lines}")
  list(TRANSFORM entries REPLACE "\n{(.+), [0-9]+," "    {\"\\1\", Text::\\1},\n" OUTPUT_VARIABLE pairs)
  list(JOIN pairs "" pairs)
  list(TRANSFORM entries REPLACE "\n{(.+), ([0-9]+)," "    \\1 = \\2,\n")
  list(JOIN entries "" names)
  file(CONFIGURE OUTPUT "${header}" CONTENT
       "#pragma once\n\n// Made from src/resources/texts.inc: change that table.\nenum class Text {\n${names}};\n")
  cmake_path(REPLACE_FILENAME header TextsByName.h)
  file(CONFIGURE OUTPUT "${header}" CONTENT "#pragma once\n\n#include \"TextNames.h\"\n
struct NamedText {\n    const char *name;\n    Text text;\n};\n
inline constexpr NamedText textsByName[]{\n${pairs}};\n")
endfunction()

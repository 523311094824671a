#pragma once

// What a UI-text library exports. One stands beside the program for each language of the interface, named
// "KVN2012Lib" and the language's locale id in hexadecimal.
extern "C" {

const char16_t *GetResourceString(int id);                 // null when the library has no such text
const unsigned char *GetResourcePicture(int id, int *size); // an SVG file, null when there is no such picture

}

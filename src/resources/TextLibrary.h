#pragma once

// The functions that a UI-text library exports. Each language of the interface has its own library, beside the program.
// The file is named "KVN2012Lib" and the locale id in hexadecimal, for example "KVN2012Lib409" for English.
extern "C" {

const char16_t *GetResourceString(int id); // returns null if the library has no such text

// Returns the content of an SVG file and sets `size` to its number of bytes. Returns null if there is no such picture.
const unsigned char *GetResourcePicture(int id, int *size);

}

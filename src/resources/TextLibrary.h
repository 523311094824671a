#pragma once

// The functions that a text library exports. Each language of the interface has its own library, in a file beside the
// program. The file's name is "KVN2012Lib" and the number of the language in hexadecimal, such as "KVN2012Lib409" for
// English.
extern "C" {

const char16_t *GetResourceString(int id); // null if the library has no such text

// Returns a picture as the content of an SVG file, and sets `size` to its length in bytes. Returns null if there is no
// such picture.
const unsigned char *GetResourcePicture(int id, int *size);

}

# Copies the data folders to the program's folder: cmake -D FROM=data -D TO=program -P PutData.cmake
# Files from an earlier run are updated, except those that the user has changed.
set(list "${TO}/.data") # lists the copied files: a checksum and a name on each line
set(before "")
if(EXISTS "${list}")
  file(READ "${list}" before)
endif()
set(after "")
file(GLOB_RECURSE names RELATIVE "${FROM}" "${FROM}/*")
foreach(name IN LISTS names)
  file(SHA256 "${FROM}/${name}" new)
  set(present "")
  if(EXISTS "${TO}/${name}")
    file(SHA256 "${TO}/${name}" present)
  endif()
  string(FIND "${before}" "${present}  ${name}\n" as_put)
  get_filename_component(folder "${TO}/${name}" DIRECTORY)
  file(REMOVE "${folder}/.copy") # an interrupted run may have left it
  if((present STREQUAL "" OR as_put GREATER_EQUAL 0) AND NOT present STREQUAL new)
    file(MAKE_DIRECTORY "${folder}")
    # The file gets its name last, when it is complete and listed. Otherwise, what is left after a failure, for example
    # on a full disk, would look like a file that the user has changed.
    file(COPY_FILE "${FROM}/${name}" "${folder}/.copy")
    file(APPEND "${list}" "${new}  ${name}\n")
    file(RENAME "${folder}/.copy" "${TO}/${name}")
    set(present "${new}")
  endif()
  if(present STREQUAL new)
    string(APPEND after "${new}  ${name}\n")
  endif()
endforeach()
file(WRITE "${list}" "${after}")

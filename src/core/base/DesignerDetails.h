#pragma once

#include "ProjectInfo.h"

// Details about the designer, saved once in the program folder. New documents copy the name, phone and e-mail, and
// reports print the logo. The other details are only stored.
struct DesignerDetails {
    QString companyName, designerName, addressLine1, addressLine2, country, city, state, zip, phone, fax, email;

    // The path of the logo within the folder "Logos", with "\" between folders.
    QString logoFileName;

    // Reads the saved details. Changes nothing if none were saved. If the file ends early, keeps the details that it
    // has and throws EndOfFile.
    void readStored();
    void write() const;
    static void remove(); // deletes the file with the saved details

    bool operator==(const DesignerDetails &) const = default;
};

// Copies the designer's saved name, phone and e-mail to the project. Changes nothing if no name was saved. If the file
// of the details is damaged, copies what could be read and then throws.
void copyDesignerDetailsTo(ProjectInfo &project);

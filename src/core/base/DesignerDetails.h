#pragma once

#include "ProjectInfo.h"

// The name, company and address of the designer. They are saved once in the program folder and used for new documents
// and printed reports.
struct DesignerDetails {
    QString companyName, designerName, addressLine1, addressLine2, country, city, state, zip, phone, fax, email;

    // The path of the logo within the folder "Logos", with "\" between folders.
    QString logoFileName;

    // Reads the saved details. Changes nothing if none were saved. If the file ends early, keeps the details that it
    // has and throws EndOfFile.
    void read();
    void write() const;
    static void remove(); // deletes the file with the saved details

    bool operator==(const DesignerDetails &) const = default;
};

// Copies the designer's saved name, phone and e-mail to the project. Changes nothing if no name was saved. If the file
// of the details is damaged, copies what could be read and then throws.
void copyDesignerDetailsTo(ProjectInfo &project);

#pragma once

#include "ProjectInfo.h"

// The name, company and address of the designer. They are saved once in the program folder and used for new documents
// and printed reports.
struct DesignerDetails {
    QString companyName, designerName, addressLine1, addressLine2, country, city, state, zip, phone, fax, email;
    QString logoFileName; // relative to the folder "Logos", with "\" between folders

    // Reads the saved details. Without a file, nothing changes. A file that ends early throws EndOfFile, and the
    // details before its end are kept.
    void read();
    void write() const;
    static void remove(); // deletes the file with the saved details

    bool operator==(const DesignerDetails &) const = default;
};

// Copies the saved name, phone and e-mail to the project. Without a saved name, the project keeps its own.
void copyDesignerDetailsTo(ProjectInfo &project);

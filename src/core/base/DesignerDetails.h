#pragma once

#include "ProjectInfo.h"

// Who designs: recorded once in the program folder, for new documents and printed reports.
struct DesignerDetails {
    QString companyName, designerName, addressLine1, addressLine2, country, city, state, zip, phone, fax, email;
    QString logoFileName; // in the folder "Logos", with "\"

    void read(); // without a file all stays empty; a file that ends early is error 62 and gives what it holds
    void write() const;
    static void remove(); // the file

    bool operator==(const DesignerDetails &) const = default;
};

void takeDesignerDetails(ProjectInfo &project); // name, phone and e-mail, if a designer is named

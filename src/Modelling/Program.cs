using Bramblemane.Modelling;

if (args is ["bake", var descriptions, var output])
{
    return Bakery.Bake(descriptions, output);
}

if (args is ["pack", var entries, var pack])
{
    return Packing.Pack(entries, pack);
}

if (args is ["sheets", var content, var models, var pictures])
{
    return Sheets.Draw(content, models, pictures);
}

Console.Error.WriteLine("""
    Bramblemane.Modelling
      bake DESCRIPTIONS OUTPUT   makes the model files whose descriptions changed
      pack CONTENT OUTPUT        puts all entries but those of the models into one file, which the game reads at once
      sheets CONTENT MODELS OUTPUT
                                 draws every model from three sides and every movement in eight frames
    """);
return 2;

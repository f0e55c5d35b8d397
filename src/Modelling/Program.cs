using Bramblemane.Modelling;

if (args is ["bake", var descriptions, var output])
{
    return Bakery.Bake(descriptions, output);
}

if (args is ["sheets", var content, var pictures])
{
    return Sheets.Draw(content, pictures);
}

Console.Error.WriteLine("""
    Bramblemane.Modelling
      bake DESCRIPTIONS OUTPUT   makes the model files whose descriptions changed
      sheets CONTENT OUTPUT      draws every model from three sides and every movement in eight frames
    """);
return 2;

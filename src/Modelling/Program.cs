using Bramblemane.Modelling;

if (args is ["bake", var descriptions, var output])
{
    return Bakery.Bake(descriptions, output);
}

Console.Error.WriteLine("""
    Bramblemane.Modelling
      bake DESCRIPTIONS OUTPUT   makes the model files whose descriptions changed
    """);
return 2;

Console.WriteLine("modelling");

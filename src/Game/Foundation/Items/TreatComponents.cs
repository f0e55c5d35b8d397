namespace Bramblemane.Game;

/// <summary>Something an animal eats.</summary>
public sealed class AssetDBTreatComponent : AssetDBEntryComponent
{
    /// <summary>In seconds.</summary>
    public float EatTime = 10;
}

/// <summary>Tells which treats a breed takes.</summary>
public sealed class AssetDBTreatHintComponent : AssetDBEntryComponent
{
    [Required]
    public HorseBreed? Breed;

    public AssetDBEntryAsset[] Likes = [];

    public AssetDBEntryAsset[] Dislikes = [];
}

/// <summary>A treat that thieves cannot resist, or cannot stand.</summary>
public sealed class AssetDBTreatThiefComponent : AssetDBEntryComponent
{
    public bool IsBait;

    public bool IsRepellant;
}

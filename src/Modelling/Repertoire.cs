namespace Bramblemane.Modelling;

/// <summary>All movements that belong to one rig.</summary>
public sealed class Repertoire : DataAsset
{
    public ClipData[] Perform(Rig rig) => [];
}
